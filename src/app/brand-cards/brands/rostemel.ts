import type { BrandCard } from '../frame/brand-card';
import css from './rostemel.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/rostemel';

export const rostemel: BrandCard = ({ box, row, picture, text, figure, logo, tap }) => ({
  key: 'rostemel',
  css,
  fonts: {
    'Montserrat-Regular': `${FILES}/fonts/Montserrat-Regular.ttf`,
    'Montserrat-Bold': `${FILES}/fonts/Montserrat-Bold.ttf`,
  },
  loggedOut: [tap('login', picture('', { path: `${FILES}/img/auth-header.png`, size: [300, 1146] }))],
  loggedIn: ({ name, phoneDigits, total, group }) => [
    tap(
      'code',
      box(
        '',
        row('rostemel-guest bc-apart', text(name, 'cut'), text(`+${phoneDigits}`)),
        row(
          'bc-panel',
          figure('bc-fill', 'Бонусов', total),
          logo(`${FILES}/img/logo.png`),
          figure('bc-fill bc-end', 'Статус', group),
        ),
      ),
    ),
  ],
});
