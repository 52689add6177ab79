// These libraries are needed at the till only: import this file with `import()`.
import JsBarcode from 'jsbarcode';
import encodeQR from 'qr';

const QR_SIZE = 192;
const BAR_WIDTH = 3;
/** The white edges without which scanners miss the code: in modules, and in pixels. */
const QR_EDGE = 4;
const BARCODE_EDGE = 7 * BAR_WIDTH;

export function barcode(digits: string): string {
  const image = new Image();
  let isValid = false;
  JsBarcode(image, digits, {
    format: 'EAN13',
    width: BAR_WIDTH,
    fontSize: 24,
    marginLeft: BARCODE_EDGE,
    marginRight: BARCODE_EDGE,
    valid: (valid: boolean) => (isValid = valid),
  });
  return isValid ? markup(image, digits) : digits;
}

export function qrCode(text: string): string {
  const modules = encodeQR(text, 'raw', { ecc: 'high', border: QR_EDGE });
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = QR_SIZE;
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#fff';
  context.fillRect(0, 0, QR_SIZE, QR_SIZE);
  context.fillStyle = '#000';
  const edge = (index: number) => Math.round((index * QR_SIZE) / modules.length); // whole pixels stay sharp
  modules.forEach((row, y) =>
    row.forEach((isDark, x) => {
      if (isDark) context.fillRect(edge(x), edge(y), edge(x + 1) - edge(x), edge(y + 1) - edge(y));
    }),
  );
  const image = new Image();
  image.src = canvas.toDataURL();
  return markup(image, text);
}

function markup(image: HTMLImageElement, code: string): string {
  image.alt = code;
  return image.outerHTML;
}
