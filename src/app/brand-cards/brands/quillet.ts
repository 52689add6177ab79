import type { BrandCard } from '../frame/brand-card';
import css from './quillet.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/quillet';

function card(key: string, isSideBySide: (group: string) => boolean): BrandCard {
  return ({ box, row, picture, text, value, image, mark, tap }) => ({
    key,
    css,
    fonts: { Candara: `${FILES}/fonts/Candara.ttf`, 'Roboto-Medium': `${FILES}/fonts/Roboto-Medium.ttf` },
    loggedOut: [tap('login', picture('quillet-auth', { path: `${FILES}/images/login.png` }))],
    loggedIn: ({ group, total }) => {
      const status = text(group, 'quillet-status two');
      const balance = row('quillet-balance', mark(`${FILES}/icons/money-icon.png`), value(total));
      return [
        row(
          'quillet-main',
          picture('quillet-logo', { path: `${FILES}/images/my-quillet-logged-in-new.png` }),
          tap(
            'profile',
            isSideBySide(group) ? row('quillet-info', status, balance) : box('quillet-info', balance, status),
          ),
          tap('code', box('quillet-code', image(`${FILES}/images/QR.png`, ''))),
        ),
      ];
    },
  });
}

export const quillet = card('quillet', (group) => group.includes('%'));
export const quilletFerrow = card('quillet-ferrow', () => false);
