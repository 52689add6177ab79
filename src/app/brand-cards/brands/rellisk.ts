import type { BrandCard } from '../frame/brand-card';
import type { Picture } from '../frame/pictures';
import css from './rellisk.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/rellisk';
const HEADER: Picture = { path: `${FILES}/logo-header.svg`, size: [760, 1242] };

export const rellisk: BrandCard = ({ box, row, line, picture, text, label, value, mark, tap }) => ({
  key: 'rellisk',
  css,
  fonts: {
    'Gilroy-Medium': 'kvr-upload/brands/salvorn/Gilroy-Medium.ttf',
    'Gilroy-Bold': 'kvr-upload/brands/salvorn/Gilroy-Bold.ttf',
  },
  margins: { count: 2, fallback: 10 },
  loggedOut: [
    tap(
      'login',
      picture(
        'rellisk-balance-block-content bc-middle',
        HEADER,
        line('', text('Привет! '), mark(`${FILES}/header%20icons/hello.svg`)),
        text('Чтобы оформить заказ в баре, нужно'),
        line('rellisk-login', text('Авторизоваться в приложение '), mark(`${FILES}/header%20icons/look.svg`)),
      ),
    ),
  ],
  loggedIn: ({ phone, group, total }) => [
    tap(
      'profile',
      picture(
        'rellisk-balance-block-content',
        HEADER,
        row(
          'bc-apart',
          box(
            'rellisk-guest',
            label('Профиль:', 'bc-end'),
            text(phone, 'rellisk-phone'),
            label('Статус:', 'bc-end'),
            text(group),
          ),
          box('rellisk-balance bc-end', label('Баланс:'), value(total, 'bc-large')),
        ),
      ),
    ),
  ],
});
