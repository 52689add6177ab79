import type { BrandCard } from '../frame/brand-card';
import css from './tarrowin.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/tarrowin';

export const tarrowin: BrandCard = ({ row, picture, text, figure, logo, tap }) => {
  const brand = logo(`${FILES}/img/logo-header.png`);
  return {
    key: 'tarrowin',
    css,
    fonts: {
      'Affect-Bold': `${FILES}/fonts/Affect%20Bold.otf`,
      RobotoFlex: `${FILES}/fonts/RobotoFlex-VariableFont_GRAD%2CXTRA%2CYOPQ%2CYTAS%2CYTDE%2CYTFI%2CYTLC%2CYTUC%2Copsz%2Cslnt%2Cwdth%2Cwght.ttf`,
    },
    loggedOut: [
      tap(
        'login',
        picture(
          'tarrowin-content',
          { path: `${FILES}/img/header-auth-bg.png`, size: [780, 1200] },
          row('bc-panel bc-white bc-apart', brand, text('Вход / регистрация', 'tarrowin-login')),
        ),
      ),
    ],
    loggedIn: ({ total, group }) => [
      tap(
        'code',
        picture(
          'tarrowin-content',
          { path: `${FILES}/img/header-bg.png`, size: [780, 1200] },
          row(
            'bc-panel bc-white',
            figure('bc-fill', 'Баланс', total),
            brand,
            figure('bc-fill bc-end', 'Статус', group),
          ),
        ),
      ),
    ],
  };
};
