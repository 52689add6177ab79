import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import css from './pindrel.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/pindrel';

/** "ЗОЛОТОЙ 5% клиент" as "Золотой 5%"; a name of one word is not shown. */
function status(group: string): string {
  const [first, second] = group.split(/\s+/);
  return second === undefined
    ? ''
    : `${first.charAt(0).toUpperCase()}${first.slice(1).toLowerCase()} ${second}`;
}

export const pindrel: BrandCard = ({ box, row, picture, text, label, value, image, icon, tap }) => {
  const chevron = icon('app-icon-chevron-right');
  const tile = (title: string, shown: Amount) =>
    tap(
      'profile',
      box(
        'bc-tile bc-white bc-fill',
        label(title),
        row('pindrel-figure', chevron, value(shown, 'pindrel-value')),
      ),
    );
  return {
    key: 'pindrel',
    css,
    fonts: {
      'Gilroy-bold': `${FILES}/fonts/Gilroy-Bold.otf`,
      'Gilroy-medium': `${FILES}/fonts/Gilroy-Medium.otf`,
      'Gilroy-regular': `${FILES}/fonts/Gilroy-Regular.otf`,
    },
    margins: { count: 2, fallback: 10 },
    loggedOut: [
      tap('login', picture('bc-cover', { path: `${FILES}/header-logo-out.svg`, size: [600, 1146] })),
    ],
    loggedIn: ({ total, group, present }) => [
      box(
        'pindrel-panel bc-panel',
        row(
          'bc-tiles',
          tile('Баланс бонусов', total),
          tile('Статус карты', status(group)),
          tap('code', box('pindrel-code bc-tile bc-white bc-middle', icon('app-icon-qr'))),
        ),
        row(
          'bc-tile bc-white',
          image(`${FILES}/icons/header-star.svg`, 'pindrel-star'),
          text('Ваши звезды', 'bc-fill'),
          row('pindrel-figure', label('Подробнее'), chevron, value(present, 'pindrel-stars bc-large')),
        ),
      ),
    ],
  };
};
