import { contrast, readableColors } from './readable-colors';

describe('readableColors', () => {
  it.each([
    ['yellow', '#ffe14d'],
    ['white', '#ffffff'],
    ['black', '#000000'],
    ['red', '#d7262b'],
    ['grey of middle brightness', '#777777'],
  ])('keeps every text readable on %s, whatever text colour the brand wishes', (_, color) => {
    for (const page of ['#ffffff', '#141414']) {
      const ui = readableColors({
        pageBackgroundColor: page,
        mainPageBackgroundColor: page,
        elementBackgroundColor: color,
        elementTextColor: color,
        navBackgroundColor: color,
        navTextColor: color,
        bottomMenu: { background_color: page, button_background_color: color, button_text_color: page },
      });
      expect(contrast(ui['--ui-on-accent']!, color)).toBeGreaterThanOrEqual(4.5);
      expect(contrast(ui['--ui-on-nav']!, color)).toBeGreaterThanOrEqual(4.5);
      expect(contrast(ui['--ui-ink-page']!, page)).toBeGreaterThanOrEqual(4.5);
      expect(contrast(ui['--ui-accent-text']!, page)).toBeGreaterThanOrEqual(4.5);
      expect(contrast(ui['--ui-on-tabs']!, page)).toBeGreaterThanOrEqual(4.5);
    }
  });

  it('keeps links readable where the main page is dark and the other pages are light', () => {
    const main = '#101018';
    const ui = readableColors({ mainPageBackgroundColor: main, elementBackgroundColor: '#2440a8' });
    expect(contrast(ui['--ui-accent-text']!, '#ffffff')).toBeGreaterThanOrEqual(4.5);
    expect(contrast(ui['--ui-accent-main']!, main)).toBeGreaterThanOrEqual(4.5);
  });

  it('takes the brand’s own text colour where it can be read, and draws an edge only around what melts into the page', () => {
    const blue = readableColors({ elementBackgroundColor: '#2440a8', elementTextColor: '#ffeecc' });
    expect(blue).toMatchObject({ '--ui-on-accent': '#ffeecc', '--ui-accent-text': '#2440a8' });
    expect(blue['--ui-accent-edge']).toBe('transparent');
    expect(readableColors({ elementBackgroundColor: '#fffbe8' })['--ui-accent-edge']).toBe('#1d1b1a80');
  });

  it('leaves out what stands on a colour that the server did not send or that can’t be read', () => {
    const ui = readableColors({ navBackgroundColor: 'tomato' });
    expect(ui['--ui-on-nav']).toBeUndefined();
    expect(ui['--ui-on-accent']).toBeUndefined();
  });
});
