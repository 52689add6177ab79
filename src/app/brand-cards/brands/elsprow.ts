import type { BrandCard } from '../frame/brand-card';
import css from './elsprow.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/gaverly/img';

export const elsprow: BrandCard = ({ row, picture, figure, logo, tap }) => ({
  key: 'elsprow',
  css,
  loggedOut: [tap('login', picture('', { path: `${FILES}/header-bg-auth.png`, size: [510, 1242] }))],
  loggedIn: ({ total, group }) => [
    tap(
      'code',
      picture(
        'elsprow-main bc-bottom',
        { path: `${FILES}/header-bg.png`, size: [435, 1242] },
        row(
          'bc-tiles',
          logo(`${FILES}/logo.png`),
          figure('bc-tile bc-glass bc-fill', 'Бонусы', total),
          figure('bc-tile bc-glass bc-fill bc-end', 'Статус', group),
        ),
      ),
    ),
  ],
});
