import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ImageService } from '../../core/images';
import { AppSettingsStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { CartStore, OrderCartStateService } from '../../order/params';
import { ShopBadgeComponent } from '../../ui/shop-badge';
import { GetTextLimitByScreenWidthPipe } from '../../ui/texts';
import type { ProductRow, ViewType } from '../catalogue/product-row';
import { CARD_PICTURE } from '../catalogue/product-rows-service';
import { CardLabelsService } from './card-labels-service';
import { CardPictureComponent } from './card-picture-component';
import { isActive, isAvailable, type ProductCard, ProductCardTaps } from './product-card-taps';

/** A product of the catalogue, as a tile or as a row, with what the cart holds of it. */
@Component({
  selector: 'app-shop-product',
  imports: [CardPictureComponent, GetTextLimitByScreenWidthPipe, ShopBadgeComponent, VarTextPipe],
  templateUrl: './shop-product-component.html',
  styleUrl: './shop-product-component.css',
  host: {
    role: 'article',
    '[attr.aria-label]': 'productRow().name',
    '[class]': 'isRow() ? "product-row" : "product"',
    '[class.off]': '!isAvailable() || !isActive()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductComponent {
  readonly productRow = input.required<ProductRow>();
  readonly viewType = input.required<ViewType>();
  /** It stands in the category slider, whose cards word their prices a little differently. */
  readonly fromSlider = input(false);
  /** The page's search is in use: taps only close its keyboard. */
  readonly isSearchFocus = input(false);

  private readonly cardLabels = inject(CardLabelsService);
  private readonly images = inject(ImageService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly taps = inject(ProductCardTaps);
  private readonly cartStore = inject(CartStore);
  protected readonly isContainImageDisplay = inject(AppSettingsStateService).isContainImageDisplayInCatalog;

  private readonly card = computed<ProductCard>(() => ({
    row: this.productRow(),
    viewType: this.viewType(),
    fromSlider: this.fromSlider(),
  }));
  protected readonly isRow = computed(() => this.viewType() === 'row');
  protected readonly isActive = computed(() => isActive(this.productRow()));
  protected readonly isForSale = computed(() => this.cartStore.isForSale);
  protected readonly isAvailable = computed(() => isAvailable(this.productRow()));
  protected readonly pictures = computed(() => {
    const { pictures, product } = this.productRow();
    if (!this.isRow() || !pictures.length) return pictures;
    return [this.images.resizeCover({ ...CARD_PICTURE, url: product.image_url, format: 'png' }) ?? ''];
  });

  // Plain values, so that a change of the cart redraws only the card that it concerns.
  private readonly line = computed(() => this.orderCart.products[this.productRow().product.id]);
  protected readonly count = computed(() => this.line()?.count ?? 0);
  private readonly sum = computed(() => this.line()?.sum ?? 0);
  protected readonly labels = computed(() => this.cardLabels.labelsOf(this.card(), this.count(), this.sum()));

  protected open(): void {
    if (!this.isSearchFocus()) void this.taps.openProductModal(this.card());
  }

  protected add(): void {
    if (!this.count()) void this.taps.onProductPriceClick(this.card(), this.isSearchFocus());
    else if (!this.isSearchFocus()) this.taps.addOneItemToCart(this.productRow());
  }

  /** With the last unit the minus button goes, and the keyboard must not lose its place. */
  protected remove(plus: HTMLElement): void {
    if (this.isSearchFocus()) return;
    this.taps.removeOneItemFromCart(this.productRow());
    if (!this.count()) plus.focus({ preventScroll: true });
  }
}
