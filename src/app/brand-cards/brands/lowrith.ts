import type { BrandCard } from '../frame/brand-card';
import css from './lowrith.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/lowrith/img';

export const lowrith: BrandCard = ({ row, picture, figure, logo, tap }) => ({
  key: 'lowrith',
  css,
  loggedOut: [tap('login', picture('', { path: `${FILES}/header-uath.png`, size: [300, 1146] }))],
  loggedIn: ({ total, group }) => [
    tap(
      'code',
      row(
        'lowrith-main bc-panel',
        figure('bc-fill', 'Бонусы', total),
        logo(`${FILES}/header-logo.png`),
        figure('bc-fill bc-end', 'Статус', group),
      ),
    ),
  ],
});
