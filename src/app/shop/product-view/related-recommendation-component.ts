import { ChangeDetectionStrategy, Component, computed, inject, model, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, filter, switchMap, take } from 'rxjs';
import { MenuTerms } from '../../core/menus';
import type { CartProductRecord } from '../../core/order-records';
import { ProductInfoStateService } from '../../core/product';
import type { ProductRecommendation } from '../../core/server';
import type { SliderBlock } from '../../main-page/data';
import { RecommendedProducts } from '../../order/gate';
import { CartStore } from '../../order/params';
import { RecommendedSliderComponent } from '../recommended';

/** What goes well with the product on show. */
@Component({
  selector: 'app-related-recommendation',
  imports: [RecommendedSliderComponent],
  template: `
    @if (recommendation(); as related) {
      <h3 class="title">{{ related.title && related.title + ':' }}</h3>
      <app-recommended-slider
        [block]="related.block"
        [isFromItemPage]="true"
        [isForSale]="cartStore.isForSale"
        [(added)]="added"
        (showProduct)="showProduct.emit($event)"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelatedRecommendationComponent {
  readonly added = model<CartProductRecord>();
  readonly showProduct = output<string>();

  protected readonly cartStore = inject(CartStore);
  private readonly products = inject(RecommendedProducts);
  private readonly terms = inject(MenuTerms);
  /** The first ones: later ones belong to a product in a sheet over this one. */
  private readonly first$ = inject(ProductInfoStateService).recommendations$.pipe(
    filter((value) => !Array.isArray(value) && !!value.block?.slider_content?.length),
    take(1),
  );
  /** Priced anew when a tap on one of them has given the order its type and place. */
  protected readonly recommendation = toSignal(
    combineLatest([this.first$, toObservable(computed(() => this.terms.chosen))]).pipe(
      switchMap(([value]) => this.withPrices(value as ProductRecommendation)),
    ),
  );

  /** The server prices one unit, and a tap adds what the menu sells at least. Nothing when the menu can't be had. */
  private async withPrices({ title, block }: ProductRecommendation) {
    const menu = await this.products.loadMenu(true);
    const slider_content = block.slider_content?.map((slide) => {
      const product = menu?.find(({ id }) => id === slide.action_params);
      return product ? { ...slide, price: this.products.costOf(product) } : slide;
    });
    return menu && { title, block: { ...block, slider_content } as SliderBlock };
  }
}
