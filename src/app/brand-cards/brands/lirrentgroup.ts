import type { BrandCard } from '../frame/brand-card';
import css from './lirrentgroup.css' with { loader: 'text' };

const LOGO = 'kvr-upload/brands/Lirrent/logo%403x.png';

export const lirrentGroup: BrandCard = ({ row, picture, text, value, icon, tap }) => ({
  key: 'lirrentgroup',
  css,
  loggedOut: [
    tap(
      'login',
      row(
        'lirrent-header',
        picture('lirrent-auth-logo', { path: LOGO, askedWidth: 98 }),
        text('Войти в приложение', 'lirrent-login bc-button bc-accent bc-fill'),
      ),
    ),
  ],
  loggedIn: ({ group, total }) => [
    tap(
      'code',
      row(
        'lirrent-header lirrent-figures bc-outline',
        row('', icon('app-icon-raiting'), value(group.toLowerCase(), 'lirrent-status bc-long two')),
        picture('lirrent-logo', { path: LOGO, askedWidth: 74 }),
        row('bc-middle', icon('app-icon-coins'), value(total)),
      ),
    ),
  ],
});
