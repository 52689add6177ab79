import decodeQR from 'qr/decode.js';
import { barcode, qrCode } from './code-pictures';

async function pixels(markup: string): Promise<ImageData> {
  const image = new DOMParser().parseFromString(markup, 'text/html').images[0];
  const drawn = new Image();
  drawn.src = image.src;
  await drawn.decode();
  const canvas = new OffscreenCanvas(drawn.width, drawn.height);
  const context = canvas.getContext('2d')!;
  context.drawImage(drawn, 0, 0);
  return context.getImageData(0, 0, drawn.width, drawn.height);
}

it.each(['4600000000001', 'https://example.ru/'.padEnd(75, 'k'), 'q'.repeat(150)])(
  'draws a QR code of 192 px that reads %s',
  async (text) => {
    const { width, height, data } = await pixels(qrCode(text));
    expect([width, height]).toEqual([192, 192]);
    expect(decodeQR({ width, height, data })).toBe(text);
  },
);

it('draws an EAN-13 barcode, and leaves digits with a wrong check digit as they are', async () => {
  expect((await pixels(barcode('4600000000008'))).width).toBeGreaterThan(95 * 3); // 95 modules of 3 px
  expect(barcode('4600000000001')).toBe('4600000000001');
});
