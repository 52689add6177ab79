import type { BrandCard } from '../frame/brand-card';
import css from './drunet.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/drunet';

export const drunet: BrandCard = ({ picture, value, tap }) => ({
  key: 'drunet',
  css,
  fonts: {
    'Manrope-Regular': `${FILES}/Manrope-Regular.ttf`,
    'Manrope-Semibold': `${FILES}/Manrope-Semibold.ttf`,
  },
  loggedOut: [tap('login', picture('bc-cover', { path: `${FILES}/card_auth.png`, size: [330, 1242] }))],
  loggedIn: ({ total }) => [
    tap(
      'code',
      picture(
        'bc-cover',
        { path: `${FILES}/card_balance.png`, size: [330, 1242] },
        value(total, 'drunet-balance'),
      ),
    ),
  ],
});
