import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  model,
  output,
  signal,
} from '@angular/core';
import type { CartProductRecord } from '../../core/order-records';
import type { SliderBlock } from '../../main-page/data';
import { MainPageBlockImageSliderComponent } from '../../main-page/image-slider';
import { RecommendedProducts } from '../../order/gate';
import { OrderCartStateService } from '../../order/params';

/** The page's own edge, where the server sets none. */
const MARGIN = { marginHorizontal: 16 };

/** A row of suggestions, from one edge of the screen to the other. A tap on a price puts the product into the cart. */
@Component({
  selector: 'app-recommended-slider',
  imports: [MainPageBlockImageSliderComponent],
  template: `
    <main-page-block-image-slider
      [attr.aria-busy]="isAdding()"
      [block]="framed()"
      [isFromCart]="isFromCart()"
      [isFromItemPage]="isFromItemPage()"
      [isForSale]="isForSale()"
      (putInCart)="putInCart($event)"
      (showProduct)="showProduct.emit($event)"
    />
    <p class="small second cut" role="status">{{ nameInCart() && 'В корзине: ' + nameInCart() }}</p>
  `,
  styles: `
    :host {
      display: block;
      margin-inline: calc(-1 * var(--gutter));
    }
    [aria-busy='true'] {
      opacity: 0.5;
      transition: opacity var(--calm);
    }
    p {
      min-height: var(--l1);
      margin: var(--s2) var(--gutter) 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecommendedSliderComponent {
  readonly block = input.required<SliderBlock>();
  /** It stands in the cart, which reports the slider that sells. */
  readonly isFromCart = input(false);
  readonly isFromItemPage = input(false);
  readonly isForSale = input(true);
  /** What went into the cart last: neither a sheet nor a present changes anything that the guest sees there. */
  readonly added = model<CartProductRecord>();
  readonly showProduct = output<string>();

  private readonly orderCart = inject(OrderCartStateService);
  private readonly products = inject(RecommendedProducts);
  /** Nothing once the guest has taken it out again. */
  protected readonly nameInCart = computed(() => {
    const added = this.added();
    const isInCart = Object.values(this.orderCart.products).some(({ product }) => product.id === added?.id);
    return isInCart ? added?.name : '';
  });
  protected readonly isAdding = signal(false);
  protected readonly framed = computed(() => ({
    ...this.block(),
    style: { ...MARGIN, ...this.block().style },
  }));

  protected async putInCart({ productId = '', sliderId = '' }): Promise<void> {
    this.isAdding.set(true);
    const outcome = await this.products.put(productId, this.isFromCart() ? sliderId : undefined);
    this.isAdding.set(false);
    if (outcome === 'lacksChoice') this.showProduct.emit(productId);
    else if (outcome) this.added.set(outcome);
  }
}
