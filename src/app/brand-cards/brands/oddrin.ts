import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import css from './oddrin.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/oddrin';

export const oddrin: BrandCard = ({ box, row, picture, text, label, value, mark, logo, icon, tap }) => {
  const tile = (title: string, shown: Amount) =>
    box(
      'bc-tile bc-white bc-outline',
      value(shown),
      row('bc-apart', label(title), mark(`${FILES}/icons/arrow-right.svg`)),
    );
  return {
    key: 'oddrin',
    css,
    fonts: {
      'Gilroy-Regular': `${FILES}/fonts/Gilroy-Regular.ttf`,
      'Gilroy-Extrabold': `${FILES}/fonts/Gilroy-Extrabold.ttf`,
    },
    loggedOut: [
      tap(
        'login',
        picture(
          'oddrin-auth bc-bottom',
          { path: `${FILES}/images/logo.png`, size: [280, 1035] },
          row('oddrin-login bc-button bc-glass', icon('app-icon-user'), text('Войти в приложение')),
        ),
      ),
    ],
    loggedIn: ({ phone, total, group }) => [
      tap(
        'profile',
        box(
          'oddrin-main',
          box('bc-tile', label('Профиль'), text(phone)),
          logo(`${FILES}/images/logo.png`),
          tile('Бонусов', total),
          tile('Статус', group),
        ),
      ),
    ],
  };
};

/** The brand's second organisation has the same card. */
export const oddrinSecond: BrandCard = (blocks) => oddrin(blocks);
