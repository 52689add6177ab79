import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ImageService } from '../../core/images';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { CartStore } from '../../order/params';
import { GetTextLimitByScreenWidthPipe } from '../../ui/texts';
import { CARD_PICTURE } from '../catalogue/product-rows-service';
import type { ShopCategory } from '../catalogue/shop-category';
import { CardPictureComponent } from '../product-card/card-picture-component';

/** Leads to the products of a category, or to its address outside the app. */
@Component({
  selector: 'app-shop-category',
  imports: [CardPictureComponent, GetTextLimitByScreenWidthPipe],
  template: `
    @let name = category().name;
    @if (customerType() === 'list') {
      <button type="button" class="row option" (click)="onClick()">
        <b class="mid">{{ name | getTextLimitByScreenWidth }}</b>
        <i class="app-icon-chevron-right" style="--size: 20px" aria-hidden="true"></i>
      </button>
    } @else if (!pictures().length && isRellisk) {
      <button type="button" class="tile card up" (click)="onClick()">
        <b>{{ name | getTextLimitByScreenWidth }}</b>
      </button>
    } @else {
      <button type="button" class="tile" (click)="onClick()">
        <app-card-picture aria-hidden="true" [pictures]="pictures()" />
        <b class="name two">{{ name | getTextLimitByScreenWidth: !pictures().length }}</b>
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .tile {
      display: block;
      width: 100%;
      text-align: start;
    }
    .tile.card {
      aspect-ratio: 1;
      text-align: center;
      overflow-wrap: anywhere;
    }
    .tile app-card-picture {
      height: auto;
    }
    .name {
      margin: var(--s2) var(--s1) 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopCategoryComponent {
  readonly category = input.required<ShopCategory>();
  /** A picture tile, or a row of a list. */
  readonly customerType = input.required<'retail' | 'list'>();
  /** The page's search is in use: taps only close its keyboard. */
  readonly isSearchFocus = input(false);

  private readonly cartStore = inject(CartStore);
  private readonly images = inject(ImageService);
  private readonly nav = inject(NavService);
  protected readonly isRellisk = inject(OrgService).isRellisk;

  protected readonly pictures = computed(() => {
    const url = this.category().raw_image_url;
    const picture = this.images.resizeCover({ ...CARD_PICTURE, url, format: 'jpg' });
    return picture ? [picture] : [];
  });

  protected onClick(): void {
    if (this.isSearchFocus()) return;
    const { id, is_external_url, external_url } = this.category();
    if (is_external_url && external_url) void this.nav.externalUrl(external_url);
    else void this.nav.shopProductList(id, this.cartStore.showCaseId);
  }
}
