import type { BrandCard } from '../frame/brand-card';
import css from './yarrowel.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/yarrowel';

export const yarrowel: BrandCard = ({ picture, value, tap }) => ({
  key: 'yarrowel',
  css,
  fonts: { 'Roboto-Bold': `${FILES}/Roboto-Bold.ttf`, 'Roboto-Regular': `${FILES}/Roboto-Regular.ttf` },
  margins: { fallback: 2 },
  loggedOut: [tap('login', picture('bc-cover', { path: `${FILES}/auth.png`, size: [304, 828] }))],
  loggedIn: ({ group, total }) => [
    tap(
      'code',
      picture(
        'bc-cover bc-apart bc-end',
        { path: `${FILES}/card.png`, size: [304, 828] },
        value(group),
        value(total, 'bc-large'),
      ),
    ),
  ],
});
