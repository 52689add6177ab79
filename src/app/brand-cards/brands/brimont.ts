import type { BrandCard } from '../frame/brand-card';
import type { Amount } from '../frame/guest';
import css from './brimont.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/brimont';

export const brimont: BrandCard = ({ box, row, picture, text, label, fitting, image, mark, tap }) => {
  const tile = (classes: string, title: string, shown: Amount) =>
    tap(
      'profile',
      box(
        `${classes} bc-tile bc-glass`,
        label(title, 'cut'),
        row('', mark(`${FILES}/img/brimont-arrow.svg`), fitting(shown)),
      ),
    );
  return {
    key: 'brimont',
    css,
    fonts: { gothampro: `${FILES}/font/gothampro.ttf`, gothampro_bold: `${FILES}/font/gothampro_bold.ttf` },
    loggedOut: [
      tap('login', picture('brimont-content', { path: `${FILES}/img/auth-brimont.png`, size: [315, 1146] })),
    ],
    loggedIn: ({ phone, total, group }) => [
      picture(
        'brimont-content',
        { path: `${FILES}/img/main-brimont-tranparent.png`, size: [315, 1146], coefficient: 1 },
        box(
          'brimont-content-block',
          tap('profile', box('brimont-phone-container bc-end', label('Профиль'), text(phone))),
          tile('brimont-bonus-container', 'Баланс бонусов', total),
          tile('brimont-status-container', 'Статус карты', group.toLowerCase()),
          tap('code', box('brimont-code-container', image(`${FILES}/img/qr-card.svg`, ''))),
        ),
      ),
    ],
  };
};
