import type { BrandCard } from '../frame/brand-card';
import css from './weskel.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/korvala';
const WENLOW_FILES = 'kvr-upload/brands/wenlow/img';

export const weskel: BrandCard = ({
  box,
  row,
  picture,
  text,
  label,
  value,
  figure,
  logo,
  tap,
  discountLine,
}) => {
  const steam = box('weskel-steam');
  const backdrop = box(
    'weskel-backdrop',
    picture('weskel-stars', { path: `${FILES}/Red.png` }),
    picture('weskel-twinkling', { path: `${FILES}/twinkling_custom2.png` }),
    picture('weskel-top', { path: `${WENLOW_FILES}/pizza_with_line.png` }, steam, steam, steam),
  );
  return {
    key: 'weskel',
    css,
    fonts: {
      'Roboto-Regular': `${FILES}/Roboto-Regular.ttf`,
      'Roboto-Bold': `${FILES}/Roboto-Bold.ttf`,
      'Roboto-Medium': `${FILES}/Roboto-Medium.ttf`,
    },
    loggedOut: [
      backdrop,
      tap(
        'login',
        row(
          'weskel-content bc-apart',
          logo(`${FILES}/logo-korvala.png`, 'korvala'),
          text('вход/регистрация', 'weskel-login bc-end bc-capitals'),
        ),
      ),
    ],
    loggedIn: ({ phone, group, total }) => {
      const discount = discountLine(group);
      return [
        backdrop,
        tap(
          'profile',
          box(
            'weskel-content weskel-main',
            logo(`${WENLOW_FILES}/logo.png`, 'korvala'),
            figure('weskel-phone', 'Профиль:', phone),
            box(
              'weskel-figures bc-panel bc-glass bc-end',
              discount && figure('', ...discount),
              figure('', 'Статус:', 'Карта 3%'),
              box('', label('Бонусы:'), value(total, 'weskel-balance bc-large')),
            ),
          ),
        ),
      ];
    },
  };
};
