import { GlobalWorkerOptions, getDocument, type PDFPageProxy } from 'pdfjs-dist/legacy/build/pdf.mjs';
import type { TextContent } from 'pdfjs-dist/types/src/display/api';

/** More pixels than this only cost memory, and a phone has too little of it for a long menu. */
const MAX_DENSITY = 2;

/** The pages of a document, each as soon as it is drawn, as wide as their place, until the signal says stop. */
export async function* drawPdf(
  url: string,
  place: HTMLElement,
  signal: AbortSignal,
): AsyncGenerator<HTMLCanvasElement> {
  // Copied beside the app by the build. Where no worker can start, the library imports it, which takes a full address.
  GlobalWorkerOptions.workerSrc = new URL('pdf-worker.js', document.baseURI).href;
  const loading = getDocument({ url });
  signal.addEventListener('abort', () => void loading.destroy());
  const pdf = await loading.promise;
  for (let number = 1; number <= pdf.numPages && !signal.aborted; number++)
    yield await drawPage(await pdf.getPage(number), place.clientWidth);
}

async function drawPage(page: PDFPageProxy, width: number): Promise<HTMLCanvasElement> {
  const density = Math.min(devicePixelRatio, MAX_DENSITY);
  const viewport = page.getViewport({ scale: (width * density) / page.getViewport({ scale: 1 }).width });
  const canvas = Object.assign(document.createElement('canvas'), {
    width: viewport.width,
    height: viewport.height,
  });
  canvas.setAttribute('role', 'img');
  canvas.setAttribute('aria-label', await textOf(page)); // a picture of text says nothing to a screen reader
  canvas.style.cssText = 'display: block; width: 100%';
  await page.render({ canvas, viewport }).promise;
  return canvas;
}

/** Empty where it can't be read: the page shows all the same. */
async function textOf(page: PDFPageProxy): Promise<string> {
  const words: string[] = [];
  try {
    // The library's own `getTextContent` iterates over the stream, which Safari can't.
    const reader = page.streamTextContent().getReader() as ReadableStreamDefaultReader<TextContent>;
    for (let part = await reader.read(); !part.done; part = await reader.read())
      words.push(...part.value.items.map((item) => ('str' in item ? item.str : '')));
  } catch (error) {
    console.warn(error);
  }
  return words.join(' ');
}
