import type { BrandCard } from '../frame/brand-card';
import css from './threnby.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/threnby';

export const threnby: BrandCard = ({ box, row, text, label, value, image, mark, logo, tap }) => {
  const tile = (title: string, shown: string) =>
    box('threnby-tile bc-tile bc-fill', label(title), row('', mark(`${FILES}/mini-logo.svg`), value(shown)));
  return {
    key: 'threnby',
    css,
    loggedOut: [tap('login', box('', image(`${FILES}/registration.svg`, 'threnby-registration', 'логотип')))],
    loggedIn: ({ name, total, group }) => [
      box(
        'threnby-main bc-outline',
        row(
          '',
          box(
            'bc-fill',
            logo(`${FILES}/header-logo.png`, 'логотип'),
            text('место, куда хочется возвращаться', 'threnby-slogan'),
          ),
          box(
            'bc-fill bc-end',
            text(name ? 'Привет,' : 'Заполни', 'cut'),
            text(name ? `${name}!` : 'профиль', 'cut'),
          ),
        ),
        row(
          'bc-tiles',
          tile('Баланс баллов', `${total ?? ''} баллов`),
          tile('Мой статус', group),
          tap('code', box('threnby-tile threnby-code bc-tile', image(`${FILES}/QR_2.png`, ''))),
        ),
      ),
    ],
  };
};
