import { DEPLOYMENT } from '../../../deployment/deployment';
import type { ImageService } from '../../core/images';

type Size = [height: number, width: number];

/** The picture behind a block. With no measure at all it comes as it is stored, and the style sheet sizes the block. */
export interface Picture {
  path?: string;
  /** As designed: the block keeps these proportions to the card's width, and the picture is asked for as high. */
  size?: Size;
  /** Where the picture is asked for by other proportions than its block has, or by a width in pixels. */
  askedSize?: Size;
  askedWidth?: number;
  /** Pixels asked for each one shown; 2 when absent. */
  coefficient?: number;
}

/** A path tells by its beginning in which store it lies. */
export function storeAddress(path: string): string {
  if (path.startsWith('kvr-upload/')) return `${DEPLOYMENT.brandAssetsUrl}/${path}`;
  return `${path.startsWith('manual/') ? DEPLOYMENT.manualAssetsUrl : DEPLOYMENT.uploadAssetsUrl}/${path}`;
}

export function pictureStyle(
  picture: Picture,
  cardWidth: number,
  images: ImageService,
): Record<string, string> {
  const { path, size, askedSize = size, askedWidth, coefficient = 2 } = picture;
  const scaled = ([height, width]: Size) => (height * cardWidth) / width;
  const address = (url: string) => {
    if (askedWidth) return images.resizeCoverW({ width: askedWidth, url, coefficient });
    return askedSize ? images.resizeCoverH({ height: scaled(askedSize), url, coefficient }) : url;
  };
  return {
    ...(path && { 'background-image': `url("${address(storeAddress(path))}")` }),
    ...(size && { height: `calc(var(--bc-width) * ${size[0] / size[1]})` }),
  };
}
