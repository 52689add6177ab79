import { resizeFile } from './resize-file';

async function picture(width: number, height: number): Promise<Blob> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#2440a8';
  context.fillRect(0, 0, width, height);
  return new Promise((resolve) => canvas.toBlob((blob) => resolve(blob!)));
}

describe('resizeFile', () => {
  it.each([
    ['wide', [1000, 600], 250, [250, 150]],
    ['larger than a canvas may be', [5000, 1500], 250, [250, 75]],
    ['already narrow enough', [200, 100], 250, [200, 100]],
  ])('scales a picture that is %s', async (_, [width, height], target, size) => {
    const result = await resizeFile(await picture(width, height), target);
    expect([result.width, result.height]).toEqual(size);

    const probe = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d')!;
    probe.drawImage(result, -result.width / 2, -result.height / 2);
    expect([...probe.getImageData(0, 0, 1, 1).data]).toEqual([0x24, 0x40, 0xa8, 255]);
  });

  it('rejects with the image element when the file is no picture', async () => {
    await expect(resizeFile(new Blob(['no picture']), 250)).rejects.toBeInstanceOf(HTMLImageElement);
  });
});
