import { renderPage } from '../../../testing';
import { LinePictureComponent } from './line-picture-component';

it('shows a cart in place of a picture that is gone, and tries the next one', async () => {
  const fixture = renderPage(LinePictureComponent, { inputs: { url: 'https://shop.example/gone.jpg' } });
  const picture = () => (fixture.nativeElement as HTMLElement).querySelector('img');
  picture()!.dispatchEvent(new Event('error'));
  await fixture.whenStable();
  expect([picture(), fixture.nativeElement.querySelector('.app-icon-shop-cart')]).toEqual([
    null,
    expect.anything(),
  ]);
  fixture.componentRef.setInput('url', 'https://shop.example/tea.jpg');
  await fixture.whenStable();
  expect(picture()).not.toBeNull();
});
