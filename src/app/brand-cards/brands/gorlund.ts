import type { BrandCard } from '../frame/brand-card';
import css from './gorlund.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/Gorlund';

export const gorlund: BrandCard = ({ row, picture, text, figure, tap }) => ({
  key: 'gorlund',
  css,
  fonts: { gothampro_bold: `${FILES}/fonts/gothampro_bold.ttf`, gothampro: `${FILES}/fonts/gothampro.ttf` },
  margins: { fallback: 2 },
  loggedOut: [tap('login', picture('bc-cover', { path: `${FILES}/img/gl_auth.png`, size: [597, 1242] }))],
  // The brand has no picture for a known guest: the card has the same size, in the brand's colour.
  loggedIn: ({ name, total, group }) => [
    tap(
      'profile',
      picture(
        'gorlund-main bc-accent bc-apart',
        { size: [597, 1242] },
        text(name, 'cut'),
        row(
          'bc-apart',
          figure('gorlund-balance', 'Бонусы', total),
          group && figure('bc-end', 'Статус', group),
        ),
      ),
    ),
  ],
});
