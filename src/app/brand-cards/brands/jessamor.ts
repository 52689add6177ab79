import type { BrandCard } from '../frame/brand-card';
import css from './jessamor.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/jessamor/img';
const ABOUT =
  'Жессамор — это более 100 кулинарий с домашней кухней в Москве, всегда свежие продукты и полезная еда';

export const jessamor: BrandCard = ({ box, row, picture, text, label, value, logo, icon, tap }) => ({
  key: 'jessamor',
  css,
  loggedOut: [tap('login', picture('', { path: `${FILES}/header-auth.png`, size: [702, 1266] }))],
  loggedIn: ({ name, total }) => [
    tap(
      'code',
      box(
        'jessamor-main bc-panel',
        row(
          'bc-apart',
          box('', value('Добро пожаловать'), value(name, 'cut')),
          logo(`${FILES}/logo-header.png`),
        ),
        label(ABOUT),
        row('bc-panel bc-white', icon('app-icon-coins'), text('Накопленные бонусы', 'bc-fill'), value(total)),
      ),
    ),
  ],
});
