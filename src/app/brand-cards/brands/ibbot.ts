import type { BrandCard } from '../frame/brand-card';
import css from './ibbot.css' with { loader: 'text' };

const FILES = 'kvr-upload/brands/ibbot-lounge-bar';

/** By group: the guest's level, and the next one. */
const LEVELS = new Map<string, [title: string, percent: string, range?: string][]>([
  [
    'Энсин 3%',
    [
      ['Энсин', '3%', '0₽'],
      ['Лейтенант', '5%', 'от 40000₽'],
    ],
  ],
  [
    'Лейтенант 5%',
    [
      ['Лейтенант', '5%', '40000₽'],
      ['Коммандер', '7%', 'от 150000₽'],
    ],
  ],
  ['Коммандер 7%', [['Коммандер', '7%']]],
]);

export const ibbot: BrandCard = ({ box, row, picture, text, label, value, mark, tap }) => {
  const logo = picture('ibbot-logo', { path: `${FILES}/img/logo.png`, size: [15, 100] });
  return {
    key: 'ibbot',
    css,
    fonts: {
      'Gilroy-Light': `${FILES}/fonts/Gilroy-Light.otf`,
      'Gilroy-Medium': `${FILES}/fonts/Gilroy-Medium.otf`,
    },
    loggedOut: [tap('login', box('', logo, text('Регистрация / Вход', 'bc-button bc-glass')))],
    loggedIn: ({ group, total }) => [
      tap(
        'code',
        box(
          '',
          logo,
          row(
            'ibbot-figures bc-panel bc-tiles',
            box('ibbot-column', label('Статус'), mark(`${FILES}/icons/status-icon.svg`)),
            ...(LEVELS.get(group) ?? []).map(([title, percent, range], at) =>
              box(at ? 'ibbot-next' : '', value(title, 'ibbot-level'), value(percent), range && label(range)),
            ),
            box(
              'ibbot-column ibbot-bonuses bc-end',
              label('Бонусы'),
              row('', mark(`${FILES}/icons/bonus-icon.svg`), value(total)),
            ),
          ),
        ),
      ),
    ],
  };
};
