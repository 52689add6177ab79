import type { BrandCard } from '../frame/brand-card';
import css from './zurrow.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/zurrow';
const GIFT_PRICE = 350;

export const zurrow: BrandCard = ({ box, row, picture, text, label, value, mark, tap, sum, giftCount }) => ({
  key: 'zurrow',
  wrapper: 'zurrow-profile-card',
  css,
  fonts: {
    'Roboto-Bold': `${FILES}/fonts/Roboto-Bold.ttf`,
    'Roboto-Medium': `${FILES}/fonts/Roboto-Medium.ttf`,
    'OpenSans-SemiBold': `${FILES}/fonts/OpenSans-SemiBold.ttf`,
  },
  loggedOut: [
    tap(
      'login',
      picture('zurrow-auth-content', { path: `${FILES}/header-summer-logout.png`, size: [648, 1146] }),
    ),
  ],
  loggedIn: ({ group, present, accumulated, action }) => [
    picture(
      'zurrow-card-content',
      { path: `${FILES}/header-summer.png`, size: [648, 1146] },
      tap(
        'profile',
        box(
          'zurrow-container bc-fill bc-bottom',
          label('Статус', 'zurrow-card-title'),
          value(group, 'zurrow-account-value'),
          label('Баланс', 'zurrow-card-title'),
          value(`${sum(present, accumulated)} `, 'zurrow-balance-value'),
        ),
      ),
    ),
    tap('code', box('zurrow-show-card bc-middle bc-capitals', text('показать карту'))),
    Number(action) !== 0 &&
      tap(
        'code',
        row(
          'zurrow-my-precious-container bc-panel bc-apart',
          row('', mark(`${FILES}/gift-zurrowin.svg`, 'подарок'), text('Мои подарки', 'zurrow-my-gifts')),
          row('', label('Забрать'), mark(`${FILES}/arrow-right.svg`, 'стрелка')),
          row(
            '',
            value(giftCount(action, GIFT_PRICE), 'zurrow-amount-gifts bc-large'),
            mark(`${FILES}/zrw%201.svg`, 'стаканчик кофе'),
          ),
        ),
      ),
  ],
});
