import type { BrandCard } from '../frame/brand-card';
import css from './sunkett.css' with { loader: 'text' };

const FILES = 'kvr-upload/images';

export const sunkett: BrandCard = ({ row, line, picture, label, value, tap, sum }) => ({
  key: 'sunkett',
  css,
  fonts: {
    BrimontFont: 'kvr-upload/brands/brimont/font/GothaProMed.otf',
    BrimontFontLig: 'kvr-upload/brands/brimont/font/GothaProLig.otf',
  },
  margins: { fallback: 2 },
  loggedOut: [
    tap('login', picture('bc-cover', { path: `${FILES}/sunkett_auth.png`, size: [1110, 1242] })),
    tap('login', picture('bc-cover', { path: `${FILES}/sunkett_auth_2.png`, size: [150, 1239] })),
  ],
  loggedIn: ({ group, total, paid }) => [
    tap(
      'code',
      picture(
        'bc-cover bc-bottom',
        { path: `${FILES}/sunkett_card.png`, size: [1110, 1242] },
        value(group, 'sunkett-group bc-capitals'),
        row(
          'sunkett-sums bc-apart',
          line('', label('БАЛАНС '), value(`${total ?? ''}Р`)),
          line('bc-end', label('ОБЩАЯ СУММА '), value(`${Math.floor(sum(paid))} Р`)),
        ),
      ),
    ),
  ],
});
