import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import css from './tomberl.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/tomberl';

export const tomberl: BrandCard = ({ box, row, picture, text, label, fitting, image, mark, tap }) => {
  const tile = (title: string, shown: Amount) =>
    tap(
      'profile',
      box(
        'tomberl-tile bc-tile bc-glass bc-outline',
        label(title, 'cut'),
        row('', mark(`${FILES}/icons/arrow-in-card.svg`), fitting(shown)),
      ),
    );
  return {
    key: 'tomberl',
    css,
    fonts: {
      'Roboto-Regular': `${FILES}/fonts/Roboto-Regular.ttf`,
      'Akrobat-Bold': `${FILES}/Akrobat-Bold.otf`,
    },
    margins: { count: 2 },
    loggedOut: [
      picture('tomberl-stain', { path: `${FILES}/images/stain.png` }),
      tap(
        'login',
        picture('tomberl-auth', {
          path: `${FILES}/images/auth-tomberl2.png`,
          size: [354, 1146],
          askedSize: [288, 1242],
          coefficient: 1,
        }),
      ),
    ],
    loggedIn: ({ phone, total, group }) => [
      picture(
        'tomberl-main',
        { path: `${FILES}/images/main-tomberl.png`, size: [354, 1146] },
        tap('profile', box('tomberl-phone bc-end', text(phone))),
        tile('Баланс бонусов', total),
        tile('Статус карты', group.toLowerCase()),
        tap('code', box('tomberl-code', image(`${FILES}/icons/qr-in-card.svg`, ''))),
      ),
    ],
  };
};

export const tomberlKz: BrandCard = (blocks) => ({ ...tomberl(blocks), key: 'tomberlKz' });
export const tomberlBy: BrandCard = (blocks) => ({ ...tomberl(blocks), key: 'tomberlBy' });
