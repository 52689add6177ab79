import type { BrandCard } from '../frame/brand-card';
import type { Picture } from '../frame/pictures';
import css from './pomrick.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/pomrickgroup';
const HEADER: Picture = { path: `${FILES}/img/header-bg-new.png`, size: [1050, 1242] };
const PERCENT = new Map([
  ['Карта 7%', 7],
  ['Карта 10%', 10],
  ['Карта 15%', 15],
  ['Скидка 10%', 10],
  ['Скидка 15%', 15],
]);

export const pomrick: BrandCard = ({ box, row, line, picture, text, label, value, logo, icon, tap }) => {
  const brand = logo(`${FILES}/img/logo-left-menu-blue.png`);
  return {
    key: 'pomrick',
    css,
    fonts: {
      'Montserrat-Regular': `${FILES}/Montserrat-Regular.ttf`,
      'Montserrat-Medium': `${FILES}/Montserrat-Medium.ttf`,
      'Montserrat-Bold': `${FILES}/Montserrat-Bold.ttf`,
    },
    loggedOut: [
      tap(
        'login',
        picture('pomrick-content', HEADER, brand, value('Регистрация', 'pomrick-button bc-button bc-glass')),
      ),
    ],
    loggedIn: ({ total, group, phone }) => [
      tap(
        'code',
        picture(
          'pomrick-content',
          HEADER,
          brand,
          box(
            'pomrick-figures',
            box(
              '',
              label('Баланс'),
              row('pomrick-pill bc-glass', icon('app-icon-coins'), value(total, 'pomrick-number')),
            ),
            box(
              'pomrick-status',
              label('Карта'),
              row(
                'pomrick-pill bc-glass',
                icon('app-icon-raiting'),
                PERCENT.has(group) && line('', value(PERCENT.get(group), 'pomrick-number'), value('%')),
              ),
            ),
            row('pomrick-pill pomrick-phone bc-glass', icon('app-icon-user'), text(phone)),
          ),
        ),
      ),
    ],
  };
};
