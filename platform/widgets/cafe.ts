import type { PictureAddress } from './brand/products';

interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

const FONT = 'Onest, system-ui, sans-serif';
const INK = '#1d1b1a';
const BRAND = '#2440a8';

/** The marketing widgets of the café by their hash: a popup for friends, and a strip that stands in the main page. */
const WIDGETS = new Map([
  ['invite-friend', inviteFriend],
  ['evening-bread', eveningBread],
]);

export function widget(hash: string, picture: PictureAddress): { settings: object } | undefined {
  const settings = WIDGETS.get(hash)?.(picture);
  return settings && { settings };
}

function inviteFriend(picture: PictureAddress): object {
  return {
    margins: { top: 16, right: 16, bottom: 16, left: 16 },
    position: { vertical: 'center', horizontal: 'center' },
    overlay: { use: true, color: 'rgba(29, 27, 26, 0.46)', clickable: true },
    animationMode: 'page',
    animation: animation('fadeUp', 280),
    elementsProps: [
      rectangle(1, { left: 0, top: 0, width: 326, height: 380 }, { backgroundColor: '#ffffff' }, 28),
      rectangle(2, { left: 63, top: 16, width: 200, height: 200 }, { imageUrl: picture('croissant.svg') }),
      text(3, { left: 24, top: 216, width: 278, height: 44 }, 'По круассану на двоих', 20, 620),
      text(
        4,
        { left: 24, top: 256, width: 278, height: 48 },
        'Позовите друга: 300 бонусов ему и 300 вам.',
        15,
        420,
      ),
      {
        ...element(5, 'button', { left: 24, top: 308, width: 278, height: 52 }, 26),
        title: 'Хорошо',
        label: 'Хорошо',
        buttonAction: { type: 'cancel', title: '', closeAfter: 0 },
        fontSize: 15,
        fontWeight: 620,
        fontFamily: FONT,
        colors: {
          normal: { text: '#ffffff', background: BRAND, border: BRAND },
          hover: { text: '#ffffff', background: '#182d80', border: '#182d80' },
          active: { text: '#ffffff', background: '#182d80', border: '#182d80' },
        },
      },
    ],
  };
}

function eveningBread(picture: PictureAddress): object {
  return {
    margins: { top: 0, right: 0, bottom: 0, left: 0 },
    position: { vertical: 'top', horizontal: 'left' },
    overlay: { use: false, color: '', clickable: false },
    animationMode: 'page',
    animation: animation('none', 0),
    elementsProps: [
      rectangle(1, { left: 0, top: 0, width: 358, height: 112 }, { backgroundColor: '#f6e7cd' }, 28),
      rectangle(2, { left: 238, top: 0, width: 112, height: 112 }, { imageUrl: picture('loaf.svg') }),
      text(3, { left: 12, top: 16, width: 226, height: 40 }, 'Вечером хлеб дешевле', 18, 620),
      text(4, { left: 12, top: 52, width: 226, height: 44 }, 'После 20:00 отдаём его за полцены', 13, 420),
    ],
  };
}

function element(id: number, elementType: string, { left, top, width, height }: Box, corner = 0): object {
  return {
    id: String(id),
    elementType,
    label: '',
    size: { width, height },
    position: { left, top },
    corners: { topLeft: corner, topRight: corner, bottomRight: corner, bottomLeft: corner },
    animation: animation('none', 0),
  };
}

function rectangle(id: number, box: Box, look: object, corner = 0): object {
  return {
    ...element(id, 'rectangle', box, corner),
    backgroundSize: 'contain',
    backgroundPosition: { horizontal: 'center', vertical: 'center' },
    border: { size: 0, color: 'transparent' },
    opacity: 100,
    ...look,
  };
}

function text(id: number, box: Box, textContent: string, fontSize: number, fontWeight: number): object {
  return {
    ...element(id, 'arbitraryText', box),
    textContent,
    fontSize,
    fontWeight,
    fontFamily: FONT,
    textAlign: 'left',
    textColor: INK,
    backgroundColor: 'transparent',
    whiteSpace: 'normal',
    lineHeight: Math.round(fontSize * 1.35),
  };
}

function animation(name: string, duration: number): object {
  return {
    appearance: name,
    disappearance: name,
    appearanceDuration: duration,
    disappearanceDuration: duration,
    appearanceDelay: 0,
    disappearanceDelay: 0,
  };
}
