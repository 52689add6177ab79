interface Colour {
  channels: [red: number, green: number, blue: number];
  /** 0 to 1; null when the colour text has none. */
  alpha: number | null;
}

const BLACK: Colour = { channels: [0, 0, 0], alpha: null };
const WHITE: Colour = { channels: [255, 255, 255], alpha: null };

const rounded = (value: number) => Math.round(value * 1000) / 1000;
const isRgb = (text: string) => text.length > 9;

function readRgb(text: string): Colour | null {
  const parts = text.split(',');
  if (parts.length < 3 || parts.length > 4) return null;
  const channels = [parts[0].replace(/^rgba?\(/, ''), parts[1], parts[2]].map((part) => parseInt(part, 10));
  const alpha = parts.length === 4 ? parseFloat(parts[3]) : null;
  return [...channels, alpha ?? 0].some(Number.isNaN)
    ? null
    : { channels: channels as Colour['channels'], alpha };
}

function readHex(text: string): Colour | null {
  let digits = text.slice(1);
  if (!/^([\da-f]{3,4}|[\da-f]{6}|[\da-f]{8})$/i.test(digits)) return null;
  if (digits.length < 6) digits = digits.replace(/./g, '$&$&');
  const bytes = digits.match(/../g)!.map((byte) => parseInt(byte, 16));
  return {
    channels: [bytes[0], bytes[1], bytes[2]],
    alpha: bytes.length === 4 ? rounded(bytes[3] / 255) : null,
  };
}

const read = (text: string) => (isRgb(text) ? readRgb(text) : readHex(text));

const write = ({ channels, alpha }: Colour, asRgb: boolean): string => {
  if (asRgb) {
    return alpha === null ? `rgb(${channels.join(',')})` : `rgba(${[...channels, rounded(alpha)].join(',')})`;
  }
  const bytes = alpha === null ? channels : [...channels, Math.round(alpha * 255)];
  return `#${bytes.map((byte) => byte.toString(16).padStart(2, '0')).join('')}`;
};

/**
 * Blends a colour towards another by `p` (0 to 1); without `to` towards white, or black when `p` is negative.
 * The form of the answer (hex or rgb) follows `to`, "c" asks for the other form than that of `from`.
 * Squares are blended, which looks even to the eye, unless `linear` is set. Null when a colour can't be read.
 */
export function shadeBlendColor(p: number, from: string, to?: string, linear = false): string | null {
  if (!(Math.abs(p) <= 1) || !/^[r#]/.test(from)) return null;
  const start = read(from);
  const end = to && to !== 'c' ? read(to) : p < 0 ? BLACK : WHITE;
  if (!start || !end) return null;

  const part = Math.abs(p);
  const blend = (a: number, b: number) =>
    linear ? (1 - part) * a + part * b : Math.sqrt((1 - part) * a ** 2 + part * b ** 2);
  const channels = start.channels.map((value, i) => Math.round(blend(value, end.channels[i])));
  const alpha =
    start.alpha !== null && end.alpha !== null
      ? (1 - part) * start.alpha + part * end.alpha
      : (start.alpha ?? end.alpha);
  const asRgb = !to ? isRgb(from) : to === 'c' ? !isRgb(from) : isRgb(to);
  return write({ channels: channels as Colour['channels'], alpha }, asRgb);
}
