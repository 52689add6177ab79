import type { BrandCard } from '../frame/brand-card';
import css from './tisvane.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/tisvane';

export const tisvane: BrandCard = ({ box, picture, text, label, value, tap }) => ({
  key: 'tisvane',
  css,
  fonts: {
    'Gilroy-Bold': `${FILES}/fonts/Gilroy-Bold.ttf`,
    'Gilroy-Medium': `${FILES}/fonts/Gilroy-Medium.ttf`,
    'Roboto-Regular': `${FILES}/fonts/Roboto-Regular.ttf`,
  },
  loggedOut: [
    tap(
      'login',
      picture('tisvane-auth', { path: `${FILES}/img/auth-tisva.png`, size: [563, 1242], coefficient: 1 }),
    ),
  ],
  loggedIn: ({ phoneSpaced, total, group }) => [
    tap(
      'profile',
      picture(
        'tisvane-main bc-cover',
        { path: `${FILES}/img/main-tisva4.png`, size: [563, 1242], coefficient: 1 },
        text(phoneSpaced, 'tisvane-phone'),
        box('', value(total), label('Бонусы')),
        box('', value(group), label('Статус')),
      ),
    ),
  ],
});
