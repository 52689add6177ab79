import { inject, Pipe, type PipeTransform } from '@angular/core';
import { ImageService } from '../../core/images';

/** An item's (first) picture as a CSS background 100 px wide. */
@Pipe({ name: 'getImageUrl' })
export class GetImageUrlPipe implements PipeTransform {
  private readonly images = inject(ImageService);

  transform({ image_url }: { image_url?: string | readonly string[] | null }): string {
    const url = typeof image_url === 'string' ? image_url : image_url?.[0];
    const address = this.images.resizeCoverW({ width: 100, url, coefficient: 2 });
    // quoted, as an address with a bracket would end the value early
    return address ? `url("${address.replace(/["\\\n]/g, encodeURIComponent)}")` : 'none';
  }
}
