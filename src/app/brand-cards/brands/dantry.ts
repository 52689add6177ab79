import type { BrandCard } from '../frame/brand-card';
import css from './dantry.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/dantry';

export const dantry: BrandCard = ({ box, row, label, value, mark, logo, tap }) => {
  const brand = logo(`${FILES}/img/header-logo.png`);
  return {
    key: 'dantry',
    css,
    fonts: { 'Circe-Bold': `${FILES}/fonts/Circe-Bold.otf`, 'Circe-Light': `${FILES}/fonts/Circe-Light.otf` },
    loggedOut: [
      tap(
        'login',
        row(
          'dantry-content bc-apart',
          brand,
          row('bc-button bc-outline', value('Вход'), mark(`${FILES}/icons/arrow-in-circle.png`)),
        ),
      ),
    ],
    loggedIn: ({ name, phoneDigits, total, group }) => [
      tap(
        'profile',
        row(
          'dantry-content dantry-main bc-apart',
          box('', value(name, 'cut'), label(`+${phoneDigits}`)),
          brand,
          box('bc-end', value(total), label(group)),
        ),
      ),
    ],
  };
};
