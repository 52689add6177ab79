import type { BrandCard } from '../frame/brand-card';
import css from './ostavy.css' with { loader: 'text' };

const FILES = 'kvr-upload/images';

export const ostavy: BrandCard = ({ row, picture, text, value, tap }) => ({
  key: 'ostavy',
  css,
  fonts: {
    BrimontFont: 'kvr-upload/brands/brimont/font/GothaProMed.otf',
    BrimontFontLig: 'kvr-upload/brands/brimont/font/GothaProLig.otf',
  },
  margins: { fallback: 2 },
  loggedOut: [tap('login', picture('bc-cover', { path: `${FILES}/ostavy_auth.png`, size: [573, 1125] }))],
  loggedIn: ({ total, name, phone }) => [
    picture(
      'bc-cover bc-end',
      { path: `${FILES}/ostavy_card.png`, size: [573, 1125] },
      value(total, 'ostavy-balance'),
      value('БОНУСОВ'),
      text(name || 'не указано', 'ostavy-name cut'),
      text(phone),
    ),
    row(
      'ostavy-buttons',
      tap('profile', picture('ostavy-button', { path: `${FILES}/ostavy_button_1.png`, size: [219, 561] })),
      tap('code', picture('ostavy-button', { path: `${FILES}/ostavy_button_2.png`, size: [219, 561] })),
    ),
  ],
});
