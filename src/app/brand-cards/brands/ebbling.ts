import type { BrandCard } from '../frame/brand-card';
import css from './ebbling.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/ebbling';

export const ebbling: BrandCard = ({ box, row, text, label, value, logo, tap }) => {
  const brand = logo(`${FILES}/img/new-logo.png`, 'логотип');
  return {
    key: 'ebbling',
    css,
    fonts: {
      'Roboto-Bold': `${FILES}/fonts/Roboto-Bold.ttf`,
      'SF UI Display': `${FILES}/fonts/SFUIDisplay-Thin.ttf`,
      'AeonikProTRIAL-Regular': `${FILES}/fonts/AeonikProTRIAL-Regular.otf`,
      'AeonikProTRIAL-Bold': `${FILES}/fonts/AeonikProTRIAL-Bold.otf`,
    },
    loggedOut: [
      tap('login', row('bc-panel bc-apart', brand, text('Войти', 'ebbling-login bc-button bc-accent'))),
    ],
    loggedIn: ({ name, phone, group, total }) => [
      tap(
        'code',
        row(
          'bc-panel',
          box('ebbling-guest', brand, label(name, 'bc-dim cut'), text(phone, 'cut')),
          box(
            'ebbling-figure bc-end',
            label(group === 'Стандартная группа' ? 'Карта 5%' : 'Бонусы', 'bc-dim'),
            value(total, 'ebbling-balance'),
          ),
        ),
      ),
    ],
  };
};
