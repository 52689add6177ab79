import type { BrandCard } from '../frame/brand-card';
import css from './frovan.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/wskl';

export const frovan: BrandCard = ({ box, row, text, label, figure, mark, logo, tap }) => {
  const brand = logo(`${FILES}/logo-kvr.png`);
  return {
    key: 'frovan',
    css,
    loggedOut: [
      tap(
        'login',
        row(
          'bc-panel bc-apart',
          brand,
          row(
            'bc-button bc-outline',
            mark(`${FILES}/long-arrow-right.svg`),
            text('Вход', 'bc-capitals'),
            mark(`${FILES}/long-arrow-left.svg`),
          ),
        ),
      ),
    ],
    loggedIn: ({ group, total, name, phoneDigits, accumulated, present, action }) => [
      tap(
        'code',
        box(
          'bc-panel',
          row(
            'frovan-header bc-apart',
            figure('', 'Статус', group),
            figure('frovan-balance', 'Бонусы', total),
            brand,
          ),
          row(
            '',
            box('bc-fill', text(name, 'cut'), label(`+${phoneDigits}`)),
            box(
              'bc-fill',
              label(`${accumulated ?? ''} - накопленные,`),
              label(`${present ?? ''} - подарочные,`),
              label(`${action ?? ''} - акционные`),
            ),
          ),
        ),
      ),
    ],
  };
};
