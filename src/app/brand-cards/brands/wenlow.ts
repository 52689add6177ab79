import type { BrandCard } from '../frame/brand-card';
import css from './wenlow.css' with { loader: 'text' };

export const wenlow: BrandCard = ({ box, row, picture, text, label, value, tap }) => {
  const logo = picture('wenlow-card__logo', {
    path: 'kvr-upload/brands/wenlow/img/logo-header.png',
    size: [25, 160],
  });
  return {
    key: 'wenlow',
    wrapper: 'wenlow-card',
    css,
    margins: { fallback: 2 },
    loggedOut: [
      tap(
        'login',
        row(
          'wenlow-card__content-auth bc-panel bc-glass bc-middle',
          logo,
          text('Войти', 'wenlow-card__login-button bc-button'),
        ),
      ),
    ],
    loggedIn: ({ group, total }) => [
      tap(
        'profile',
        row(
          'wenlow-card__content bc-apart',
          logo,
          box(
            'wenlow-card__info bc-panel bc-glass',
            label('Статус:', 'wenlow-card__label'),
            value(group === 'Карта 3%' ? group : `Карта ${group}`, 'wenlow-card__value bc-long'),
            label('Бонусы:', 'wenlow-card__label'),
            value(total, 'wenlow-card__value wenlow-card__value_bonuses'),
          ),
        ),
      ),
    ],
  };
};
