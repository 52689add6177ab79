import type { BrandCard } from '../frame/brand-card';
import css from './nuvolt.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/nuvolt';

export const nuvolt: BrandCard = ({ box, row, picture, text, label, value, mark, tap }) => ({
  key: 'nuvolt',
  css,
  fonts: {
    'Circe-Bold': `${FILES}/fonts/Circe-Bold.ttf`,
    'Circe-Regular': `${FILES}/fonts/Circe-Regular.ttf`,
  },
  loggedOut: [
    tap(
      'login',
      picture('nuvolt-picture bc-cover', {
        path: `${FILES}/images/auth-card-without-shadow.png`,
        size: [602, 1146],
      }),
    ),
  ],
  loggedIn: ({ name, phoneDigits, group, accumulated, present }) => {
    const [percent, status] = group.includes('%') ? group.split(/\s+/) : ['', group];
    return [
      tap(
        'code',
        box(
          '',
          row(
            'nuvolt-guest bc-panel bc-white',
            mark(`${FILES}/icons/icon-header-user.svg`),
            value(name, 'bc-fill'),
            mark(`${FILES}/images/ellipsis.svg`),
            text(phoneDigits.slice(-4)),
          ),
          picture(
            'nuvolt-picture bc-cover',
            { path: `${FILES}/images/new-header-bg.svg`, size: [370, 1146] },
            box(
              'nuvolt-grid',
              label('Статус', 'nuvolt-title bc-dim'),
              text(status, 'nuvolt-name cut'),
              text(percent, 'bc-end'),
              label('Бонусы', 'nuvolt-title nuvolt-bonuses bc-dim'),
              mark(`${FILES}/icons/icon-header-balance.svg`),
              text('Накопленные', 'cut'),
              text(accumulated, 'bc-end'),
              mark(`${FILES}/icons/icon-header-present.svg`),
              text('Подарочные', 'cut'),
              text(present, 'bc-end'),
            ),
          ),
        ),
      ),
    ];
  },
});
