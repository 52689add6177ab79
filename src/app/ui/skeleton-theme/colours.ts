/** Whether a colour "#rgb", "#rrggbb" or "rgb(r, g, b)" is dark. Any other text counts as black. */
export function isDark(colour: string): boolean {
  const [red, green, blue] = channels(colour);
  return 299 * red + 587 * green + 114 * blue < 128_000; // whole numbers, so that 128 stays 128
}

function channels(colour: string): number[] {
  const hex = /^#(?:([\da-f]{3})|([\da-f]{6}))$/i.exec(colour);
  if (hex) {
    const digits = hex[2] ?? hex[1].replace(/./g, '$&$&');
    return [0, 2, 4].map((at) => parseInt(digits.slice(at, at + 2), 16));
  }
  const rgb = /^rgb\(\s*(\d+)\s*,\s*(\d+)\s*,\s*(\d+)\s*\)$/.exec(colour);
  return rgb ? rgb.slice(1).map(Number) : [0, 0, 0];
}

/**
 * The colour that most pixels have, alpha aside; of several the one that got there first. Close shades count as one: the
 * walls of a dark room have thousands, and its bright window a single one.
 */
export function mainColour(pixels: Uint8ClampedArray): string {
  const counts = new Map<number, number>();
  let most = 0;
  let main = 0;
  for (let i = 0; i < pixels.length; i += 4) {
    const colour = (pixels[i] << 16) | (pixels[i + 1] << 8) | pixels[i + 2];
    const shade = colour & 0xc0c0c0;
    const count = (counts.get(shade) ?? 0) + 1;
    counts.set(shade, count);
    if (count > most) [most, main] = [count, colour];
  }
  return `rgb(${main >> 16},${(main >> 8) & 255},${main & 255})`;
}
