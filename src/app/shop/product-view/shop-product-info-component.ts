import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { ImageService } from '../../core/images';
import type { CartProductRecord } from '../../core/order-records';
import { AppSettingsStateService } from '../../core/store';
import { PictureSliderComponent } from '../../ui/picture-slider';

/** The head of a product's sheet: pictures, name and descriptions. What stands between the tags lies on the picture. */
@Component({
  selector: 'app-shop-product-info',
  imports: [PictureSliderComponent, SafeHtmlPipe],
  template: `
    <div class="top" [class.hero]="pictures().length">
      @if (pictures().length) {
        <app-picture-slider
          [pictures]="pictures()"
          [fit]="settings.isContainImageDisplayInProductCard ? 'contain' : 'cover'"
        />
      }
      <ng-content />
    </div>
    <h2>{{ product().name }}</h2>
    @if (product().short_description; as note) {
      <p class="second">{{ note }}</p>
    }
    @if ((product().description || product().price_factor)?.toString(); as description) {
      <div class="description long-text" [innerHTML]="description | safeHtml"></div>
    }
  `,
  styleUrl: './shop-product-info-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductInfoComponent {
  readonly product = input.required<CartProductRecord>();

  private readonly images = inject(ImageService);
  protected readonly settings = inject(AppSettingsStateService);

  /** `image_url` may be a list too, and then goes first; the catalogue writes no pictures as one empty address. */
  protected readonly pictures = computed(() => {
    const { images_url, image_url } = this.product();
    const sources = Array.isArray(image_url) ? [image_url, images_url] : [images_url, image_url];
    const lists = sources.map((source) => [source].flat().filter((url): url is string => !!url));
    return (lists.find((list) => list.length) ?? []).map((url) => this.getResizedImage(url));
  });

  private getResizedImage(url: string): string {
    if (url.includes(this.images.proxyUrl)) return url;
    return this.images.resizeCover({ width: 200, height: 200, url, coefficient: 4, format: 'jpg' }) ?? url;
  }
}
