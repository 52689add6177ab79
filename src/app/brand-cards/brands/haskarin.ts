import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import type { Picture } from '../frame/pictures';
import css from './haskarin.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/haskarin';
const HEADER: Picture = { path: `${FILES}/new-header-bg.png`, size: [978, 1242] };
const INVITATION =
  'У нас есть крутая программа лояльности! Войди в приложение, чтобы получать кешбэк и другие бонусы ';

export const haskarin: BrandCard = ({
  box,
  row,
  line,
  picture,
  text,
  label,
  value,
  image,
  mark,
  icon,
  tap,
}) => {
  const tiles = row(
    'balance__sections bc-tiles',
    tap(
      'purchases',
      row(
        'balance__section purchases bc-tile bc-white',
        icon('app-icon-bag'),
        text('Мои заказы', 'bc-fill'),
        icon('app-icon-chevron-right icon-arrow'),
      ),
    ),
    tap(
      'code',
      row(
        'balance__section qr-code bc-tile',
        image(`${FILES}/QR_4.svg`, ''),
        box('qr-code__text bc-fill', text('QR-код'), text('Покажите код на кассе', 'small-text')),
      ),
    ),
  );
  const balance = (title: string, amount: Amount) =>
    box('bc-fill', label(title, 'balance__title'), value(amount, 'balance__value bc-large'));
  return {
    key: 'haskarin',
    css,
    fonts: {
      'Inter-Regular': `${FILES}/fonts/Inter-Regular.ttf`,
      'Inter-SemiBold': `${FILES}/fonts/Inter-SemiBold.ttf`,
    },
    loggedOut: [
      tap(
        'login',
        picture(
          'balance__content balance__content-auth',
          HEADER,
          line('balance__item bc-tile bc-glass', text('Привет! '), mark(`${FILES}/hand-icon.svg`)),
          line('balance__item bc-tile bc-glass', text(INVITATION), mark(`${FILES}/look-icon.svg`)),
          text('Войти в приложение', 'balance__auth-button bc-button bc-glass bc-capitals'),
        ),
      ),
      tiles,
    ],
    loggedIn: ({ phone, total, action }) => [
      picture(
        'balance__content',
        HEADER,
        image(`${FILES}/header-logo.png`, 'balance__logo'),
        text(phone, 'balance__phone bc-tile bc-glass'),
        tap(
          'code',
          row(
            'balance__items bc-tile bc-glass',
            balance('Бонусный баланс', total),
            balance('Акционный баланс', action),
          ),
        ),
      ),
      tiles,
    ],
  };
};
