import type { BrandCard } from '../frame/brand-card';
import css from './korvala.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/korvala';

export const korvala: BrandCard = ({
  box,
  row,
  text,
  label,
  value,
  figure,
  mark,
  logo,
  tap,
  discountLine,
}) => {
  const brand = logo(`${FILES}/logo-korvala.png`, 'korvala');
  return {
    key: 'korvala',
    css,
    fonts: {
      'Roboto-Regular': `${FILES}/Roboto-Regular.ttf`,
      'Roboto-Bold': `${FILES}/Roboto-Bold.ttf`,
      'Roboto-Medium': `${FILES}/Roboto-Medium.ttf`,
    },
    loggedOut: [
      tap(
        'login',
        row(
          'bc-panel bc-glass bc-apart',
          brand,
          box('korvala-login bc-end bc-capitals', text('вход/'), text('регистрация')),
        ),
      ),
    ],
    loggedIn: ({ phone, total, group }) => {
      const discount = discountLine(group);
      return [
        tap(
          'profile',
          box(
            'korvala-main bc-panel bc-glass',
            row(
              'bc-apart',
              value('Карта бонусов'),
              row('', text('См.примеры', 'korvala-link'), mark(`${FILES}/arrow-right.svg`)),
            ),
            row('bc-apart', brand, figure('bc-end', 'Профиль:', phone)),
            row(
              'bc-apart',
              box('', label('Баланс:'), value(total, 'korvala-balance')),
              discount && figure('bc-end', ...discount),
            ),
          ),
        ),
      ];
    },
  };
};
