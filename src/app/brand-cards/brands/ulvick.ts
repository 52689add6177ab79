import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import css from './ulvick.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/ulvick';

export const ulvick: BrandCard = ({ box, row, picture, text, label, value, mark, logo, tap, slot }) => {
  const strip = slot(
    'ulvick-order-types',
    import('../order-type-strip/order-type-strip-component').then((m) => m.OrderTypeStripComponent),
  );
  const half = (title: string, shown: Amount) =>
    box('ulvick-half bc-fill', value(shown), row('bc-apart', label(title), mark(`${FILES}/icons/arrow.svg`)));
  return {
    key: 'ulvick',
    css,
    fonts: {
      'Gilroy-Bold': `${FILES}/fonts/Gilroy-Bold.ttf`,
      'Gilroy-Medium': `${FILES}/fonts/Gilroy-Medium.ttf`,
    },
    loggedOut: [tap('login', picture('', { path: `${FILES}/images/auth.png`, size: [420, 1146] }))],
    loggedIn: ({ phone, total, group }) => [
      row('', logo(`${FILES}/images/logo.png`), box('bc-fill', text(phone, 'bc-end'), strip)),
      tap(
        'profile',
        row('ulvick-figures bc-outline bc-tiles', half('Бонусов', total), half('Статус', group)),
      ),
    ],
  };
};
