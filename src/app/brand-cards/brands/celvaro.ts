import type { BrandCard } from '../frame/brand-card';
import css from './celvaro.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/celvaro';

export const celvaro: BrandCard = ({ box, picture, value, tap, sum }) => ({
  key: 'celvaro',
  css,
  fonts: { Celvaro_font: `${FILES}/Celvaro_font.otf` },
  margins: { fallback: 2 },
  loggedOut: [tap('login', picture('', { path: `${FILES}/celvaro_auth.png`, size: [198, 1146] }))],
  // The brand keeps a guest's deposit as promotional bonuses.
  loggedIn: ({ total, action: deposit }) => [
    picture(
      'celvaro-main',
      { path: `${FILES}/balance_dep.png`, askedSize: [360, 1146] },
      tap('profile', box('celvaro-balance', value(sum(total, -sum(deposit))))),
      tap('deposit', box('celvaro-deposit', value(deposit))),
    ),
  ],
});
