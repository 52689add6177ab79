import type { BrandCard } from '../frame/brand-card';
import css from './ottavel.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/ottavel/img';
const FONTS = 'kvr-upload/brands/common-icons/fonts/Montserrat';

export const ottavel: BrandCard = ({ box, picture, label, value, logo, tap }) => ({
  key: 'ottavel',
  css,
  fonts: {
    'Montserrat-Bold': `${FONTS}/Montserrat-Bold.ttf`,
    'Montserrat-Regular': `${FONTS}/Montserrat-Regular.ttf`,
  },
  loggedOut: [tap('login', picture('', { path: `${FILES}/header-auth.png`, size: [240, 1146] }))],
  loggedIn: ({ name, phoneDigits, total }) => [
    tap(
      'code',
      picture(
        'ottavel-main bc-row bc-outline',
        { size: [240, 1146] },
        logo(`${FILES}/logo.png`),
        box('bc-fill', value(name, 'ottavel-name cut'), label(phoneDigits)),
        value(total, 'ottavel-balance'),
      ),
    ),
  ],
});
