import type { BrandCard } from '../frame/brand-card';
import css from './vel9.css' with { loader: 'text' };

export const vel9: BrandCard = ({ picture, text, value, tap }) => ({
  key: 'vel9',
  css,
  fonts: {
    BrimontFont: 'kvr-upload/brands/brimont/font/GothaProMed.otf',
    BrimontFontLig: 'kvr-upload/brands/brimont/font/GothaProLig.otf',
  },
  margins: { fallback: 2 },
  loggedOut: [
    tap('login', picture('bc-cover', { path: 'kvr-upload/brands/vel9/auth.png', size: [158, 388] })),
  ],
  loggedIn: ({ group, name }) => [
    tap(
      'code',
      picture(
        'vel9-main bc-cover bc-end',
        { path: 'kvr-upload/brands/vel9/card.png', size: [158, 388] },
        value(group),
        text(name),
      ),
    ),
  ],
});
