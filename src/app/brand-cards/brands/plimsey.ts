import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import css from './plimsey.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/plimsey';
const GIFT_PRICE = 199;

export const plimsey: BrandCard = ({
  box,
  row,
  picture,
  text,
  label,
  value,
  mark,
  icon,
  tap,
  sum,
  giftCount,
}) => {
  const half = (title: string, shown: Amount) =>
    box(
      'bc-fill',
      label(title, 'bc-dim'),
      row('plimsey-figure', mark(`${FILES}/icons/arrow-in-circle.svg`), value(shown, 'bc-large')),
    );
  return {
    key: 'plimsey',
    css,
    fonts: {
      'Montserrat-Bold': `${FILES}/fonts/Montserrat-Bold.ttf`,
      'Montserrat-Regular': `${FILES}/fonts/Montserrat-Regular.ttf`,
    },
    loggedOut: [
      box('plimsey-backdrop bc-glass'),
      tap(
        'login',
        picture('plimsey-auth', { path: `${FILES}/img/header-logout-new.png`, size: [687, 1146] }),
      ),
    ],
    loggedIn: ({ group, accumulated, action, present }) => [
      tap(
        'code',
        picture(
          'plimsey-main bc-bottom',
          { path: `${FILES}/img/header-new-with-blocks.png`, size: [687, 1146] },
          row('', half('Статус карты', group.slice(-2)), half('Баланс бонусов', sum(accumulated, action))),
        ),
      ),
      Number(present) !== 0 &&
        tap(
          'code',
          row(
            'plimsey-gifts bc-tile bc-glass',
            box('plimsey-gift bc-middle bc-accent', mark(`${FILES}/img/gift-yellow.svg`)),
            value('Мои подарки', 'plimsey-gifts-title bc-fill'),
            text('Забрать'),
            icon('app-icon-chevron-right'),
            value(giftCount(present, GIFT_PRICE), 'bc-large'),
          ),
        ),
    ],
  };
};
