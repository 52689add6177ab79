import type { BrandCard } from '../frame/brand-card';
import css from './brathe.css' with { loader: 'text' };

export const brathe: BrandCard = ({ box, row, picture, text, label, value, tap }) => ({
  key: 'brathe',
  css,
  fonts: {
    BrimontFont: 'kvr-upload/brands/brimont/font/GothaProMed.otf',
    BrimontFontLig: 'kvr-upload/brands/brimont/font/GothaProLig.otf',
  },
  margins: { count: 2, fallback: 10 },
  loggedOut: [
    tap('login', picture('bc-cover', { path: 'kvr-upload/images/brathe_auth.jpg', size: [642, 1242] })),
  ],
  loggedIn: ({ total, name, phone, group }) => [
    tap(
      'code',
      picture(
        'bc-cover bc-apart',
        { path: 'kvr-upload/images/brathe_card.jpg', size: [642, 1242] },
        box('brathe-balance bc-middle', value(total, 'bc-large'), label('Бонусов', 'bc-capitals')),
        row('bc-apart', text(name || phone, 'bc-fill two'), text(group, 'bc-end')),
      ),
    ),
  ],
});
