import type { BrandCard } from '../frame/brand-card';
import css from './tavrin.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/tavrin';
/** The server begins these names with a blank. */
const LEVELS = new Map([
  [' Знакомый 5%', ['Знакомый', '5%']],
  [' Друг 7%', ['Друг', '7%']],
  [' Лучший друг 10%', ['Лучший друг', '10%']],
  [' Часть семьи 15%', ['Часть семьи', '15%']],
]);

export const tavrin: BrandCard = ({ box, picture, label, value, image, tap }) => ({
  key: 'tavrin',
  wrapper: 'tavrin-info-block',
  css,
  fonts: { 'MuseoSansCyrl-500': `${FILES}/fonts/MuseoSansCyrl-500.woff` },
  loggedOut: [
    tap(
      'login',
      picture('tavrin-balance-block login', {
        path: `${FILES}/img/auth3.png`,
        size: [510, 1146],
        askedSize: [510, 1242],
      }),
    ),
  ],
  loggedIn: ({ group, total }) => {
    const [status, cashback] = LEVELS.get(group) ?? [group, ''];
    return [
      tap(
        'profile',
        picture(
          'tavrin-balance-block',
          { path: `${FILES}/img/main-card-redesign.png`, size: [562, 1242] },
          label('статус', 'tavrin-status-label'),
          label('кэшбэк', 'tavrin-cashback-label'),
          label('бонусы', 'tavrin-bonus-label'),
          value(status, 'tavrin-status-value'),
          value(cashback, 'tavrin-cashback-value'),
          value(total, 'tavrin-bonus-value'),
        ),
      ),
      tap('code', box('tavrin-show-code', image(`${FILES}/img/get-code.png`, ''))),
    ];
  },
});
