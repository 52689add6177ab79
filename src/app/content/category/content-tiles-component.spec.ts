import { holdClock, renderPage } from '../../../testing';
import { ContentTilesComponent } from './content-tiles-component';

describe('the pictures of tiles', () => {
  it.each([
    ['as soon as all have loaded', 3, 0],
    ['three seconds after the first, when one never comes', 2, 3000],
  ])('appear %s', async (_, loaded, wait) => {
    const clock = holdClock('2025-03-04T12:00');
    const list = [...'abc'].map((id) => ({ id, img: `/${id}.png` }));
    const tiles = renderPage(ContentTilesComponent, { inputs: { list } });
    const hidden = () => {
      tiles.detectChanges();
      return [...(tiles.nativeElement as HTMLElement).querySelectorAll('img.waits')];
    };
    for (let at = 0; at < loaded; at++) hidden()[at].dispatchEvent(new Event('load'));
    if (wait) {
      await clock.pass(wait - 1);
      expect(hidden()).toHaveLength(3);
      await clock.pass(1);
    }
    expect(hidden()).toEqual([]);
  });
});
