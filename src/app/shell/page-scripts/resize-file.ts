type Picture = HTMLImageElement | HTMLCanvasElement;

/** Older phones draw nothing on a canvas beyond these. */
const MAX_CANVAS_PIXELS = 5_000_000;
const MAX_CANVAS_SIDE = 4096;

async function load(file: Blob): Promise<HTMLImageElement> {
  const image = new Image();
  const address = URL.createObjectURL(file);
  try {
    await new Promise((resolve, reject) => {
      image.onload = resolve;
      image.onerror = () => reject(image);
      image.src = address;
    });
    return image;
  } finally {
    URL.revokeObjectURL(address);
  }
}

function draw(picture: Picture, width: number, height: number): HTMLCanvasElement {
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(width);
  canvas.height = Math.round(height);
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas;
}

function fitCanvasLimits(image: HTMLImageElement): Picture {
  const { width, height } = image;
  const scale = Math.min(
    MAX_CANVAS_SIDE / width,
    MAX_CANVAS_SIDE / height,
    Math.sqrt(MAX_CANVAS_PIXELS / (width * height)),
  );
  return scale < 1 ? draw(image, Math.floor(width * scale), Math.floor(height * scale)) : image;
}

/**
 * Scales a picture file down to a width, in halving steps, which keeps fine detail. A picture that is not wider comes
 * back as it is. Rejects with the image element when the file is no picture.
 */
export async function resizeFile(file: Blob, width: number): Promise<Picture> {
  const image = await load(file);
  let picture = fitCanvasLimits(image);
  if (picture.width <= width) return picture;

  const height = Math.round((width * image.height) / image.width);
  const steps = Math.ceil(Math.log2(picture.width / width));
  for (let step = steps - 1; step >= 0; step--) {
    picture = draw(picture, width * 2 ** step, height * 2 ** step);
    await new Promise((resolve) => setTimeout(resolve)); // lets the page answer touches between the steps
  }
  return picture;
}
