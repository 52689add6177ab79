import type { BrandCard } from '../frame/brand-card';
import css from './mordash.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/mordash';

export const mordash: BrandCard = ({ picture, value, tap }) => ({
  key: 'mordash',
  css,
  fonts: {
    BrimontFont: 'kvr-upload/brands/brimont/font/GothaProMed.otf',
    BrimontFontLig: 'kvr-upload/brands/brimont/font/GothaProLig.otf',
  },
  margins: { fallback: 2 },
  loggedOut: [tap('login', picture('bc-cover', { path: `${FILES}/mordash_auth.png`, size: [504, 1242] }))],
  loggedIn: ({ name }) => [
    tap(
      'profile',
      picture(
        'bc-cover',
        { path: `${FILES}/mordash_card.png`, size: [504, 1242] },
        value(name, 'mordash-name bc-end'),
      ),
    ),
  ],
});
