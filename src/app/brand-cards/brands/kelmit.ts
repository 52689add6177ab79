import type { BrandCard } from '../frame/brand-card';
import css from './kelmit.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/kelmit/img';

export const kelmit: BrandCard = ({ picture, text, value, image, tap, sum }) => ({
  key: 'kelmit',
  css,
  margins: { count: 2 },
  loggedOut: [
    tap(
      'login',
      picture('kelmit-auth', { path: `${FILES}/authnew1.png`, size: [292, 1240], coefficient: 1 }),
    ),
  ],
  loggedIn: ({ action, present, accumulated }) => [
    tap(
      'profile',
      picture(
        'kelmit-main bc-cover bc-end',
        { path: `${FILES}/maincardnew.png`, size: [292, 1240] },
        text(action),
        image(`${FILES}/big-star.svg`, 'kelmit-big-star'),
        value(sum(present, accumulated), 'bc-large'),
        image(`${FILES}/small-star.svg`, 'kelmit-small-star'),
      ),
    ),
  ],
});
