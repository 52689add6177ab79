import type { BrandCard } from '../frame/brand-card';
import css from './hembly.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/hembly';

export const hembly: BrandCard = ({ box, row, label, value, image, tap }) => ({
  key: 'hembly',
  css,
  fonts: {
    'Montserrat-Bold': `${FILES}/fonts/Montserrat-Bold.ttf`,
    'Montserrat-Regular': `${FILES}/fonts/Montserrat-Regular.ttf`,
  },
  loggedOut: [tap('login', box('hembly-content bc-accent bc-middle', value('Вход / Регистрация')))],
  loggedIn: ({ total }) => [
    tap(
      'code',
      row(
        'hembly-content bc-accent bc-apart',
        box('', label('Мои баллы'), value(total, 'bc-large')),
        image(`${FILES}/images/QR.png`, 'hembly-code'),
      ),
    ),
  ],
});
