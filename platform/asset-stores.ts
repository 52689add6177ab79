import { readFile } from 'node:fs/promises';
import { basename, join } from 'node:path';
import { DESIGN_SIZES } from './brand/design-sizes';

const APP_FONT = join(__dirname, '..', 'src', 'styles', 'fonts', 'onest-cyrillic.woff2');
const FONT = /\.(ttf|otf|woff2?)$/;
const ICON = /icons?[/.]|\barrow|star|qr|ellipsis|gift|zrw|mini-logo/i;
/** These lie over or under other pictures. */
const VEIL = /stain|twinkling|Red\.|pizza/;

/**
 * Plays the stores of the brands' files: the app's own font for any font, and for any picture a quiet one with its
 * name on it. `size` is what the picture proxy was asked for, such as "0x353".
 */
export async function storedFile(address: string, size = ''): Promise<[type: string, data: Buffer]> {
  if (FONT.test(address)) return ['font/woff2', await readFile(APP_FONT)];
  return ['image/svg+xml', Buffer.from(quietPicture(decodeURIComponent(address), size))];
}

function quietPicture(path: string, size: string): string {
  const designed = Object.entries(DESIGN_SIZES).find(([end]) => path.endsWith(`/${end}`))?.[1];
  const isIcon = !designed && ICON.test(path);
  const [width, height] = designed ?? (isIcon ? [48, 48] : [300, 100]);
  const [askedWidth, askedHeight] = size.split('x').map((pixels) => parseInt(pixels));
  const scale = askedWidth / width || askedHeight / height || 1;
  const isGround = width > 300 && !path.includes('button'); // white text will stand on it; logos and icons stand on light and dark
  const name = basename(path).replace(/[<>&]/g, '');
  const letter = isGround ? width / 44 : Math.min(height / 3, (1.6 * width) / name.length);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width * scale}" height="${height * scale}" viewBox="0 0 ${width} ${height}" opacity="${VEIL.test(path) ? 0.12 : 1}">
  <rect width="100%" height="100%" rx="${isIcon ? 14 : width / 30}" fill="${isGround ? '#4d6166' : '#a08a6c'}"/>
  <text x="50%" y="${isGround ? 1.3 * letter : (height + 0.7 * letter) / 2}" font-size="${letter}" font-family="sans-serif" text-anchor="middle" fill="#fff" opacity="0.6">${name}</text>
</svg>`;
}
