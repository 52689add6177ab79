import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { PlatformService } from '../platform/platform-service';

export interface ImageRequest {
  /** CSS pixels; 0 or less is added to the size of the screen. */
  width: number;
  height: number;
  /** Address of the source picture. */
  url?: string | null;
  /** Pixel density: above 1 it multiplies the size. */
  coefficient?: number;
  /** Such as "jpg"; the source's own when not given. */
  format?: string;
}

/** Addresses of pictures scaled to the size at which they are shown, so that no more is loaded than is drawn. */
@Injectable({ providedIn: 'root' })
export class ImageService {
  private readonly platform = inject(PlatformService);

  readonly proxyUrl = DEPLOYMENT.imageProxyUrl;

  /** The whole picture inside the given size. */
  resizeContain(request: ImageRequest): string | null {
    return this.address(request, ',fit');
  }

  /** The picture cut so that it fills the given size. */
  resizeCover(request: ImageRequest): string | null {
    return this.address(request);
  }

  /** A picture of the given width, as high as it comes. */
  resizeCoverW({ width, url, coefficient }: Omit<ImageRequest, 'height' | 'format'>): string | null {
    return this.address({ width, url, coefficient });
  }

  /** A picture of the given height, as wide as it comes. */
  resizeCoverH({ height, url, coefficient }: Omit<ImageRequest, 'width' | 'format'>): string | null {
    return this.address({ height, url, coefficient });
  }

  private address(request: Partial<ImageRequest>, mode = ''): string | null {
    const { url, format, coefficient = 1 } = request;
    if (!url) return null;
    const density = Math.max(coefficient, 1);
    const pixels = (size: number | undefined, screen: number) =>
      size === undefined ? 0 : Math.round((size > 0 ? size : screen + size) * density);
    const width = pixels(request.width, this.platform.width);
    const height = pixels(request.height, this.platform.height);
    return `${this.proxyUrl}/${width}x${height}${mode}${format ? `.${format}` : ''}/${url}`;
  }
}
