import { themeVariables } from './theme-style';

const read = (style: Record<string, unknown>) =>
  Object.fromEntries(
    [...themeVariables(style).matchAll(/(--[\w-]+): ([^;]+);/g)].map(([, name, value]) => [name, value]),
  );

describe('themeVariables', () => {
  it('makes measures and colours of the style record, and leaves out what the server left out', () => {
    const theme = read({
      appMaxWidth: 800,
      navBackgroundColor: '#2440a8',
      elementBackgroundColor: 'rgba(36, 64, 168, 0.5)',
      sideMenuIconPaddingLeft: 0,
      backgroundImage: 'https://pictures.example/a(1).png',
      bottomMenu: { icon_size: '24', text_size: 11 },
    });
    expect(theme).toMatchObject({
      '--app-max-width': '800px',
      '--app-next-button-color': '#2440a8',
      '--app-element-background-color': '#2440a880',
      '--app-opacited-element-background-color': '#2440a831',
      '--app-element-text-color': '#FFF',
      '--app-leftmenu-item-padding-left': '0px',
      '--app-leftmenu-icon-padding-left': '0px',
      '--app-mainpage-bg-img': 'url("https://pictures.example/a(1).png")',
      '--app-bottommenu-icon-size': '26px',
      '--app-bottommenu-icon-size-font': '22px',
      '--app-bottommenu-text-size': '11px',
      '--ui-on-nav': '#ffffff',
    });
    expect(theme).not.toHaveProperty('--app-page-background-color');
    expect(theme).not.toHaveProperty('--app-bottommenu-icon-padding-top');
  });
});
