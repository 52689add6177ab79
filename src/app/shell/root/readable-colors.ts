import { shadeBlendColor } from './shade-blend-color';

/** The colours of the style record on which text stands, and those that the brand wants for the text. */
export interface ServerColors {
  pageBackgroundColor?: string;
  mainPageBackgroundColor?: string;
  elementBackgroundColor?: string;
  elementTextColor?: string;
  infoButtonBackgroundColor?: string;
  navBackgroundColor?: string;
  navTextColor?: string;
  sideMenuBgColor?: string;
  sideMenuTextColor?: string;
  sideMenuIconColor?: string;
  bottomMenu?: {
    background_color?: string;
    button_text_color?: string;
    button_background_color?: string;
  };
}

const INK = '#1d1b1a';
const WHITE = '#ffffff';
const BLACK = '#000000';
const TEXT_CONTRAST = 4.5;
/** With this contrast on the page, text still has 4.5 on the tinted grounds, which are darker. */
const TEXT_CONTRAST_ON_GROUNDS = 5.2;
const VISIBLE_SHAPE = 1.5;

const channels = (hex: string) => [1, 3, 5].map((at) => parseInt(hex.slice(at, at + 2), 16));

function luminance(hex: string): number {
  const [red, green, blue] = channels(hex).map((byte) => {
    const part = byte / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** The ratio that the accessibility guidelines ask for: 1 (the same) to 21. */
export function contrast(a: string, b: string): number {
  const [dark, light] = [luminance(a), luminance(b)].sort((x, y) => x - y);
  return (light + 0.05) / (dark + 0.05);
}

/** Six-digit hex; nothing when the server sent no colour or one that can't be read. */
const hex = (color?: string) => (color && shadeBlendColor(0, color, WHITE)?.slice(0, 7)) || undefined;

/** The wished colour if it can be read on the background, else the first that can. */
const onto = (background: string, wish?: string): string =>
  [wish, INK, WHITE].find((color) => color && contrast(color, background) >= TEXT_CONTRAST) ?? BLACK;

/** Moves a colour towards the colour of the text until it can be read on every background. */
function readable(color: string, ink: string, need: number, ...backgrounds: string[]): string {
  const toInk = (part: number) => shadeBlendColor(part, color, ink, true)!;
  const enough = (candidate: string) =>
    backgrounds.every((background) => contrast(candidate, background) >= need);
  for (let step = 0; step < 20; step++) if (enough(toInk(step / 20))) return toInk(step / 20);
  return ink;
}

/**
 * Text colours that can be read on the colours of a brand, even if these are badly chosen. When the server has sent no
 * background, the style sheet's own pair of colours stays.
 */
export function readableColors(style: ServerColors): Record<string, string | undefined> {
  const page = hex(style.pageBackgroundColor) ?? WHITE;
  const main = hex(style.mainPageBackgroundColor) ?? WHITE;
  const element = hex(style.elementBackgroundColor);
  const elementText = hex(style.elementTextColor);
  const info = hex(style.infoButtonBackgroundColor);
  const tabs = hex(style.bottomMenu?.background_color) ?? WHITE;
  const selectedTab = hex(style.bottomMenu?.button_background_color) ?? tabs;
  const ink = onto(page);
  const mainInk = onto(main);
  const on = (background?: string, wish?: string) => background && onto(background, hex(wish));
  const melts = (shape: string | undefined, ground: string) =>
    !!shape && contrast(shape, ground) < VISIBLE_SHAPE;

  return {
    '--ui-ink-page': ink,
    '--ui-ink-main': mainInk,
    '--ui-on-accent': on(element, elementText),
    '--ui-on-info': on(info, elementText),
    '--ui-on-nav': on(hex(style.navBackgroundColor), style.navTextColor),
    '--ui-on-tabs': onto(tabs, hex(style.bottomMenu?.button_text_color)),
    '--ui-on-leftmenu': on(hex(style.sideMenuBgColor), style.sideMenuTextColor),
    '--ui-on-stamp': on(hex(style.sideMenuIconColor), elementText),
    '--ui-accent-text': element && readable(element, ink, TEXT_CONTRAST_ON_GROUNDS, page),
    '--ui-accent-main': element && readable(element, mainInk, TEXT_CONTRAST_ON_GROUNDS, main),
    '--ui-on-tab-selected': element && readable(element, onto(selectedTab), TEXT_CONTRAST, selectedTab, tabs),
    '--ui-accent-edge': melts(element, page) || melts(info, main) ? `${ink}80` : 'transparent',
  };
}
