import { readableColors, type ServerColors } from './readable-colors';
import { shadeBlendColor } from './shade-blend-color';

/** The server's style record as far as the theme reads it. Any key may be missing. */
interface ThemeRecord extends ServerColors {
  appMaxWidth?: number;
  nextButtonColor?: string;
  sideMenuVerticalAlign?: string;
  sideMenuPaddingTopBottom?: number;
  sideMenuIconPaddingLeft?: number;
  sideMenuIconPaddingRight?: number;
  sideMenuDividerColor?: string;
  sideMenuLogoPaddingTop?: number;
  sideMenuLogoImageResized?: string;
  bottomMenu?: ServerColors['bottomMenu'] & {
    icon_size?: number | string;
    icon_padding?: number | string;
    text_size?: number | string;
    button_border_color?: string;
  };
  backgroundImage?: string;
  catalogSliderTextColor?: string;
  catalogButtonPriceBackgroundColor?: string;
  menuBlockBackgroundColor?: string;
}

type Value = string | number | null | undefined;

const px = (value: Value) => (isMissing(value) ? undefined : `${value}px`);
const image = (address: Value) => (address ? `url(${JSON.stringify(address)})` : undefined);
const isMissing = (value: Value) => value === undefined || value === null || value === '';
const plus = (value: Value, more: number) => {
  const whole = parseInt(String(value), 10);
  return Number.isNaN(whole) ? undefined : whole + more;
};

function variables(style: ThemeRecord): Record<string, Value> {
  const bottomMenu = style.bottomMenu ?? {}; // the server writes an empty field in several ways
  const elementColor = style.elementBackgroundColor ?? '';
  const element = shadeBlendColor(0, elementColor, '#fff') ?? elementColor;
  return {
    '--app-max-width': px(style.appMaxWidth),
    '--app-nav-background-color': style.navBackgroundColor,
    '--app-nav-text-color': style.navTextColor,
    '--app-next-button-color': style.nextButtonColor || style.navBackgroundColor,
    '--app-leftmenu-background-color': style.sideMenuBgColor,
    '--app-leftmenu-text-color': style.sideMenuTextColor,
    '--app-leftmenu-vertical-align': style.sideMenuVerticalAlign,
    '--app-leftmenu-item-padding-top-bottom': px(style.sideMenuPaddingTopBottom),
    '--app-leftmenu-item-padding-left': px(style.sideMenuIconPaddingLeft),
    '--app-leftmenu-item-padding-right': px(style.sideMenuIconPaddingRight),
    '--app-leftmenu-divider-color': style.sideMenuDividerColor,
    '--app-leftmenu-icon-color': style.sideMenuIconColor,
    '--app-leftmenu-icon-padding-left': px(style.sideMenuIconPaddingLeft),
    '--app-leftmenu-icon-padding-right': px(style.sideMenuIconPaddingRight),
    '--app-leftmenu-logo-padding-top': px(style.sideMenuLogoPaddingTop),
    '--app-leftmenu-logo-image': image(style.sideMenuLogoImageResized),
    '--app-bottommenu-background-color': bottomMenu.background_color,
    '--app-bottommenu-text-color': bottomMenu.button_text_color,
    '--app-bottommenu-icon-size': px(plus(bottomMenu.icon_size, 2)),
    '--app-bottommenu-icon-size-font': px(plus(bottomMenu.icon_size, -2)),
    '--app-bottommenu-icon-padding-top': px(bottomMenu.icon_padding),
    '--app-bottommenu-text-size': px(bottomMenu.text_size),
    '--app-bottommenu-selected-background-color': bottomMenu.button_background_color,
    '--app-bottommenu-selected-border-color': bottomMenu.button_border_color,
    '--app-opacited-element-background-color': element && `${element.slice(0, 7)}31`,
    '--app-element-background-color': element,
    '--app-element-tapped-background-color': shadeBlendColor(0.02, elementColor, '#fff'),
    '--app-element-text-color': style.elementTextColor || '#FFF',
    '--app-mainpage-background-color': style.mainPageBackgroundColor,
    '--app-mainpage-info-background-color': style.infoButtonBackgroundColor,
    '--app-mainpage-bg-img': image(style.backgroundImage),
    '--app-catalog-slider-text-color': style.catalogSliderTextColor,
    '--app-catalog-button-price-background-color': style.catalogButtonPriceBackgroundColor,
    '--app-page-background-color': style.pageBackgroundColor,
    '--app-menu-block-background-color': style.menuBlockBackgroundColor,
    ...readableColors(style),
  };
}

/**
 * The brand's colours and measures as style variables. When the server has left out a value, the style sheet's own
 * stays. They are set at the root, because the style sheet mixes further colours from them there.
 */
export function themeVariables(style: ThemeRecord): string {
  const rules = Object.entries(variables(style))
    .filter(([, value]) => !isMissing(value))
    .map(([name, value]) => `${name}: ${value};`);
  return `:root, app-root { ${rules.join(' ')} }`;
}
