import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import type { Picture } from '../frame/pictures';
import css from './morvey.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/hovrel';
const ICONS = 'kvr-upload/brands/common-icons';
const HEADER: Picture = { path: `${FILES}/img/header-bg.png`, size: [915, 1242] };
const TILE = 'bc-tile bc-white bc-outline';

export const morvey: BrandCard = ({ box, row, picture, label, value, image, mark, logo, tap }) => {
  const tile = (title: string, shown: Amount) =>
    box(
      `${TILE} bc-fill`,
      value(shown),
      row('bc-apart', label(title), mark(`${ICONS}/arrow-long-right.svg`)),
    );
  return {
    key: 'morvey',
    css,
    fonts: {
      'GothamPro Regular': `${FILES}/fonts/GothaProReg.otf`,
      'GothamPro Bold': `${FILES}/fonts/GothaProBol.otf`,
    },
    loggedOut: [
      tap(
        'login',
        picture('morvey-content', HEADER, image(`${FILES}/img/auth-header.png`, 'morvey-auth bc-glass')),
      ),
    ],
    loggedIn: ({ total, group }) => [
      tap(
        'code',
        picture(
          'morvey-content',
          HEADER,
          logo(`${FILES}/img/header-logo.png`),
          row(
            'morvey-tiles bc-tiles',
            tile('Бонусы', total),
            tile('Статус', group),
            box(TILE, image(`${ICONS}/QR.png`, 'morvey-code')),
          ),
        ),
      ),
    ],
  };
};
