import type { BrandCard } from '../frame/brand-card';
import css from './prenby.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/prenby';

export const prenby: BrandCard = ({ box, row, picture, text, label, value, icon, tap }) => ({
  key: 'prenby',
  css,
  fonts: {
    'Museo Sans Cyrl Light': `${FILES}/font/museo_sans_cyrl_300.otf`,
    'Museo Sans Cyrl Bold': `${FILES}/font/museo_sans_cyrl_700.otf`,
  },
  loggedOut: [tap('login', picture('', { path: `${FILES}/img/header-auth.png`, size: [300, 1182] }))],
  loggedIn: ({ name, phoneDigits, total, group }) => [
    tap(
      'code',
      box(
        'prenby-main bc-panel',
        row('', value(name ? `Привет, ${name}` : 'Привет', 'bc-fill'), text(phoneDigits, 'prenby-phone')),
        box(
          'bc-tile bc-white',
          row(
            'prenby-row',
            icon('app-icon-coins'),
            label('Накопленные бонусы'),
            value(total, 'bc-fill bc-end'),
          ),
          row(
            'prenby-row',
            icon('app-icon-raiting'),
            label('Текущий статус'),
            value(group, 'bc-fill bc-end'),
          ),
        ),
      ),
    ),
  ],
});
