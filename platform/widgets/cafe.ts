import type { PictureAddress } from '../brand/products';
import { button, popup, rectangle, strip, text } from './elements';

export function inviteFriend(picture: PictureAddress): object {
  return popup({
    elementsProps: [
      rectangle(1, { left: 0, top: 0, width: 326, height: 396 }, { backgroundColor: '#ffffff' }, 28),
      rectangle(2, { left: 63, top: 16, width: 200, height: 200 }, { imageUrl: picture('croissant.svg') }),
      text(3, { left: 24, top: 216, width: 278, height: 44 }, 'По круассану на двоих', 20, 620),
      text(
        4,
        { left: 24, top: 256, width: 278, height: 48 },
        'Позовите друга: 300 бонусов ему и 300 вам.',
        15,
        420,
      ),
      button(5, { left: 24, top: 320, width: 278, height: 52 }, 'Хорошо', { type: 'cancel' }),
    ],
  });
}

export function eveningBread(picture: PictureAddress): object {
  return strip([
    rectangle(1, { left: 0, top: 0, width: 358, height: 112 }, { backgroundColor: '#f6e7cd' }, 28),
    rectangle(2, { left: 238, top: 0, width: 112, height: 112 }, { imageUrl: picture('loaf.svg') }),
    text(3, { left: 12, top: 16, width: 226, height: 40 }, 'Вечером хлеб дешевле', 18, 620),
    text(4, { left: 12, top: 52, width: 226, height: 44 }, 'После 20:00 отдаём его за полцены', 13, 420),
  ]);
}
