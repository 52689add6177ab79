import type { BrandCard } from '../frame/brand-card';
import css from './dravik.css' with { loader: 'text' };

const BLOCK = 'dravik-balance-block-content bc-cover';

export const dravik: BrandCard = ({ box, line, picture, text, value, tap }) => ({
  key: 'dravik',
  css,
  fonts: { RobotoSlab: 'kvr-upload/fonts/ROBOTOSLAB-REGULAR.otf' },
  margins: { count: 2, fallback: 10 },
  loggedOut: [
    picture(
      BLOCK,
      { path: 'dravik_auth.png', size: [240, 400] },
      text('Для использования всех возможностей приложения Вам необходимо войти', 'not-register-title'),
      tap('login', box('dravik-button dravik-button-login bc-button', text('Войти'))),
    ),
  ],
  loggedIn: ({ phoneSpaced, name, total }) => {
    const [first, second] = name.split(/\s+/);
    return [
      picture(
        BLOCK,
        { path: 'dravik_main.png', size: [240, 400] },
        text(phoneSpaced, 'dravik-phone-text'),
        name && line('dravik-name-text', text(first, 'dravik-name-first-word'), second && text(` ${second}`)),
        line('dravik-balance-label', text('Баланс: '), value(total, 'dravik-balance-value')),
        tap('code', box('dravik-button dravik-button-code bc-button', text('Показать код'))),
      ),
    ];
  },
});
