import type { BrandCard } from '../frame/brand-card';
import css from './ustrel.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/olvast/img';

export const olvast: BrandCard = ({ box, row, picture, text, label, value, tap, sum }) => ({
  key: 'ustrel',
  css,
  loggedOut: [
    tap(
      'login',
      picture(
        'balance__content balance__content-auth bc-bottom',
        { path: `${FILES}/new-header-auth.png`, size: [480, 1146] },
        text('Войти', 'balance__auth-button bc-button bc-white'),
      ),
    ),
  ],
  loggedIn: ({ name, group, lapse, accumulated, present, action }) => [
    tap(
      'code',
      picture(
        'balance__content',
        { path: `${FILES}/new-header-login.png`, size: [480, 1146] },
        box(
          'balance__info bc-fill',
          label('Статус:', 'bc-end'),
          row('bc-apart', value(name, 'bc-fill cut'), text(group, 'bc-end cut')),
          lapse && label(`${sum(lapse.amount)} бонусов сгорит ${lapse.day}`, 'balance__bonus-hot-info'),
          row(
            'balance__row bonuses',
            box('', value(sum(accumulated, present), 'bc-large'), label('бонусы')),
            box('', value(action, 'bc-large'), label('фишки')),
          ),
        ),
      ),
    ),
  ],
});
