import type { BrandCard } from '../frame/brand-card';
import css from './quendal.css' with { loader: 'text' };

const BLOCK = 'quendal-balance-block-content';

export const quendal: BrandCard = ({ box, picture, text, value, tap, num2str }) => ({
  key: 'quendal',
  css,
  margins: { count: 2, fallback: 10 },
  loggedOut: [
    tap('login', picture(BLOCK, { path: 'manual/quendal_balance_block_image_1.jpg', size: [240, 400] })),
  ],
  loggedIn: ({ total, name, phone }) => [
    picture(
      `${BLOCK} bc-row bc-apart`,
      { path: 'manual/quendal_balance_block_image_2.jpg', size: [240, 400] },
      box(
        'quendal-balance-text',
        value(total, 'quendal-balance-value'),
        text(num2str(total, ['балл', 'балла', 'баллов'])),
      ),
      box('bc-end', text(name, 'quendal-name-text'), text(phone, 'quendal-phone-text')),
    ),
  ],
});
