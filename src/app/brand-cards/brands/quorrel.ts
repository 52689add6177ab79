import type { BrandCard } from '../frame/brand-card';
import type { Picture } from '../frame/pictures';
import css from './quorrel.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/quorrel';
const HEADER: Picture = { path: `${FILES}/img/header-bg.png`, size: [1632, 1242] };

export const quorrel: BrandCard = ({ box, row, picture, text, value, image, tap }) => ({
  key: 'quorrel',
  css,
  fonts: { 'RobotoCondensed-Bold': `${FILES}/fonts/RobotoCondensed-Bold.ttf` },
  loggedOut: [
    tap(
      'login',
      picture(
        'quorrel-content bc-middle',
        HEADER,
        text('Для пользования программой лояльности нужно войти или зарегистрироваться', 'quorrel-title'),
        text('Войти в программу', 'bc-button bc-glass'),
      ),
    ),
  ],
  loggedIn: ({ name, total, group }) => [
    tap(
      'code',
      picture(
        'quorrel-content',
        HEADER,
        row(
          'bc-apart',
          box('quorrel-title', text(name && `${name},`, 'cut'), text('Может кофе?')),
          value(`${total ?? ''} Б`, 'quorrel-balance bc-large'),
        ),
        row('bc-middle', value(group), image(`${FILES}/img/Qr-header.png`, 'quorrel-code')),
      ),
    ),
  ],
});
