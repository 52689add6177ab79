import type { BrandCard } from '../frame/brand-card';
import css from './corvath.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/corvath';

export const corvath: BrandCard = ({ box, row, picture, text, figure, tap }) => ({
  key: 'corvath',
  css,
  fonts: { 'PTSans-Regular': `${FILES}/PTSans-Regular.ttf`, 'PTSans-Bold': `${FILES}/PTSans-Bold.ttf` },
  margins: { fallback: 2 },
  loggedOut: [tap('login', picture('bc-cover', { path: `${FILES}/auth.png`, size: [600, 1242] }))],
  loggedIn: ({ total, phone, group, name }) => [
    picture(
      'corvath-main bc-cover bc-row bc-tiles',
      { path: `${FILES}/card3.png`, size: [600, 1242] },
      box('bc-fill bc-apart', figure('', 'Баланс:', total), text(phone)),
      box(
        'bc-fill bc-apart bc-end',
        box(
          '',
          group.includes('Дисконт')
            ? figure('', 'Скидка', group.slice(-3))
            : group && figure('', 'Карта', group),
          group.includes('Персонал') && figure('', 'Скидка', '25%'),
        ),
        text(name, 'cut'),
      ),
    ),
    row(
      'corvath-buttons bc-apart',
      tap('code', box('corvath-button', text('Показать код'))),
      tap('profile', box('corvath-button', text('Профиль'))),
    ),
  ],
});
