import type { CardNode } from '../frame/blocks';
import type { BrandCard } from '../frame/brand-card';
import css from './joskar.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/joskar';

export const joskar: BrandCard = ({ box, row, picture, label, value, mark, tap }) => {
  const tile = (title: string, shown: CardNode) =>
    box(
      'joskar-tile bc-tile bc-glass bc-outline bc-fill',
      shown,
      row('bc-apart', label(title), mark('kvr-upload/brands/common-icons/arrow-long-right.svg')),
    );
  return {
    key: 'joskar',
    css,
    fonts: {
      'Open Sans Regular': `${FILES}/font/OpenSans-Regular.ttf`,
      'Open Sans Bold': `${FILES}/font/OpenSans-Bold.ttf`,
    },
    loggedOut: [tap('login', picture('', { path: `${FILES}/auth-header.png`, size: [204, 1146] }))],
    loggedIn: ({ total, group }) => [
      tap('code', row('bc-tiles', tile('Бонусы', value(total, 'bc-large')), tile('Статус', value(group)))),
    ],
  };
};
