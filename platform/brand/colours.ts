const CAFE_COLOURS = {
  elementBackgroundColor: '#2440a8',
  elementTextColor: '#ffffff',
  navBackgroundColor: '#ffffff',
  navTextColor: '#1d1b1a',
  nextButtonColor: '#2440a8',
  pageBackgroundColor: '#ffffff',
  mainPageBackgroundColor: '#ffffff',
  infoButtonBackgroundColor: '#182d80',
  menuBlockBackgroundColor: '#ffffff',
  catalogSliderTextColor: '#1d1b1a',
  catalogButtonPriceBackgroundColor: '#2440a8',
  sideMenuBgColor: '#ffffff',
  sideMenuTextColor: '#1d1b1a',
  sideMenuIconColor: '#2440a8',
  sideMenuDividerColor: '#ece9e6',
  bottomMenu: {
    background_color: '#ffffff',
    button_text_color: '#5f5b58',
    button_background_color: '#e6ebfa',
  },
};

/** Orange at night: on it shows whatever has a colour of its own in place of a token. */
export const DARK_COLOURS: typeof CAFE_COLOURS = {
  elementBackgroundColor: '#ff8a3d',
  elementTextColor: '#1d1b1a',
  navBackgroundColor: '#17140f',
  navTextColor: '#ffffff',
  nextButtonColor: '#ff8a3d',
  pageBackgroundColor: '#17140f',
  mainPageBackgroundColor: '#17140f',
  infoButtonBackgroundColor: '#d96a22',
  menuBlockBackgroundColor: '#17140f',
  catalogSliderTextColor: '#ffffff',
  catalogButtonPriceBackgroundColor: '#ff8a3d',
  sideMenuBgColor: '#211d17',
  sideMenuTextColor: '#ffffff',
  sideMenuIconColor: '#ff8a3d',
  sideMenuDividerColor: '#38322a',
  bottomMenu: {
    background_color: '#17140f',
    button_text_color: '#b8b2aa',
    button_background_color: '#3d2817',
  },
};

/** Those that the café wears now. */
export const colours = { ...CAFE_COLOURS };
