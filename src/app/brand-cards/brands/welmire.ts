import type { BrandCard } from '../frame/brand-card';
import css from './welmire.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/baskery';

export const welmire: BrandCard = ({ row, picture, figure, logo, tap }) => ({
  key: 'welmire',
  css,
  fonts: { 'Grtsk-Peta-Medium': `${FILES}/fonts/Grtsk-Peta-Medium.otf` },
  loggedOut: [tap('login', picture('', { path: `${FILES}/img/auth-header.png`, size: [270, 1242] }))],
  loggedIn: ({ total, group }) => [
    tap(
      'profile',
      row(
        'welmire-main',
        figure('', 'Бонусы', total),
        logo(`${FILES}/img/header-logo.png`),
        figure('bc-end', 'Статус', group),
      ),
    ),
  ],
});
