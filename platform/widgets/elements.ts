// Builders for the settings of widgets, in the words of the widget service.

export interface Box {
  left: number;
  top: number;
  width: number;
  height: number;
}

const FONT = 'Onest, system-ui, sans-serif';
export const INK = '#1d1b1a';
export const BRAND = '#2440a8';
const BRAND_DARK = '#182d80';
const FIELD = '#f3eee7';

export function element(
  id: number,
  elementType: string,
  { left, top, width, height }: Box,
  look: object = {},
  corner = 0,
): object {
  return {
    id: String(id),
    elementType,
    label: '',
    size: { width, height },
    position: { left, top },
    corners: { topLeft: corner, topRight: corner, bottomRight: corner, bottomLeft: corner },
    animation: animation('none', 0),
    ...look,
  };
}

export function rectangle(id: number, box: Box, look: object, corner = 0): object {
  const usual = {
    backgroundSize: 'contain',
    backgroundPosition: { horizontal: 'center', vertical: 'center' },
    border: { size: 0, color: 'transparent' },
    opacity: 100,
  };
  return element(id, 'rectangle', box, { ...usual, ...look }, corner);
}

export function text(
  id: number,
  box: Box,
  textContent: string,
  fontSize: number,
  fontWeight: number,
  look: object = {},
): object {
  return element(id, 'arbitraryText', box, {
    textContent,
    ...font(fontSize, fontWeight),
    textAlign: 'left',
    textColor: INK,
    backgroundColor: 'transparent',
    whiteSpace: 'normal',
    lineHeight: Math.round(fontSize * 1.35),
    ...look,
  });
}

export function button(id: number, box: Box, title: string, buttonAction: object, look: object = {}): object {
  const colors = {
    normal: { text: '#ffffff', background: BRAND, border: BRAND },
    hover: { text: '#ffffff', background: BRAND_DARK, border: BRAND_DARK },
    active: { text: '#ffffff', background: BRAND_DARK, border: BRAND_DARK },
  };
  const usual = { title, label: title, buttonAction, ...font(15, 620), colors };
  return element(id, 'button', box, { ...usual, ...look }, box.height / 2);
}

/** A filled field with round corners. */
export function field(id: number, elementType: string, box: Box, label: string, look: object = {}): object {
  const usual = {
    label,
    name: 'customText',
    type: 'text',
    placeholder: label,
    placeholderColor: '#6b6663',
    maskColor: '#6b6663',
    textColor: INK,
    color: INK,
    backgroundColor: FIELD,
    border: { size: 1, color: FIELD },
    invalidBorder: { size: 2, color: '#d0261c' },
    paddingsProps: { top: 0, right: 16, bottom: 0, left: 16 },
    ...font(15, 420),
  };
  return element(id, elementType, box, { ...usual, ...look }, 16);
}

export function close(id: number, box: Box, look: object = {}): object {
  const usual = { label: 'Закрыть', icon: '01-cancel', iconColor: INK, iconSize: 22, backgroundColor: FIELD };
  return element(id, 'close', box, { ...usual, cancelAction: { type: 'close' }, ...look }, box.height / 2);
}

export function font(fontSize: number, fontWeight: number): object {
  return { fontSize, fontWeight, fontFamily: FONT };
}

export function required(message: string): object {
  return { required: { use: true, message } };
}

export function animation(name: string, duration: number, delay = 0): object {
  return {
    appearance: name,
    disappearance: name,
    appearanceDuration: duration,
    disappearanceDuration: duration,
    appearanceDelay: delay,
    disappearanceDelay: 0,
  };
}

/** A popup over a dimmed page. */
export function popup(settings: object): object {
  return {
    margins: { top: 16, right: 16, bottom: 16, left: 16 },
    position: { vertical: 'center', horizontal: 'center' },
    overlay: { use: true, color: 'rgba(29, 27, 26, 0.46)', clickable: true },
    animationMode: 'page',
    animation: animation('fadeUp', 280),
    ...settings,
  };
}

/** A part of the page, as wide as its place. */
export function strip(elementsProps: object[]): object {
  return {
    margins: { top: 0, right: 0, bottom: 0, left: 0 },
    position: { vertical: 'top', horizontal: 'left' },
    overlay: { use: false, color: '', clickable: false },
    animationMode: 'page',
    animation: animation('none', 0),
    elementsProps,
  };
}
