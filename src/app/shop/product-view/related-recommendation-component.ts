import { ChangeDetectionStrategy, Component, computed, inject, input, model, output } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { combineLatest, filter, switchMap, take, tap } from 'rxjs';
import { MenuTerms } from '../../core/menus';
import type { CartProductRecord } from '../../core/order-records';
import { ProductInfoStateService } from '../../core/product';
import type { ProductRecommendation } from '../../core/server';
import type { SliderBlock } from '../../main-page/data';
import { everyModifier, kitGroupsOf } from '../../order/choices';
import { RecommendedProducts } from '../../order/gate';
import { CartStore } from '../../order/params';
import { RecommendedSliderComponent } from '../recommended';

/** By then the guest may be about to tap what stands above. */
const LATE_MS = 500;

/** What goes well with the product on show. */
@Component({
  selector: 'app-related-recommendation',
  imports: [RecommendedSliderComponent],
  template: `
    @if (recommendation(); as related) {
      <div [class.below]="isBelow">
        <h3 class="title">{{ related.title && related.title + ':' }}</h3>
        <app-recommended-slider
          [block]="related.block"
          [isFromItemPage]="true"
          [isForSale]="cartStore.isForSale"
          [(added)]="added"
          (showProduct)="showProduct.emit($event)"
        />
      </div>
    }
  `,
  styles: `
    /* the sheet keeps its height; above its edge the title shows that there is more to scroll to */
    .below {
      display: flow-root;
      height: 0;
    }
    .below .title {
      margin-top: var(--s3);
    }
    .below::after {
      content: '';
      display: block;
      height: var(--s8);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelatedRecommendationComponent {
  readonly product = input.required<CartProductRecord>();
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
  private readonly drawnAt = performance.now();
  /** Whether it came late: a sheet that grew for it would carry the options away from the finger. */
  protected isBelow?: boolean;
  /** Looked up anew when a tap on one of them has given the order its type and place. A lost menu takes no row away. */
  protected readonly recommendation = toSignal(
    combineLatest([this.first$, toObservable(computed(() => this.terms.chosen))]).pipe(
      switchMap(([value]) => this.asSold(value as ProductRecommendation)),
      filter((related) => related !== undefined),
      tap(() => (this.isBelow ??= this.hasOptions() && performance.now() - this.drawnAt > LATE_MS)),
    ),
  );

  /** What the menu has of them, if any. The server prices one unit, and a tap adds what is sold at least. */
  private async asSold({ title, block }: ProductRecommendation) {
    const menu = await this.products.loadMenu(true);
    if (!menu) return undefined;
    const slider_content = block.slider_content?.flatMap((slide) => {
      const product = menu.find(({ id }) => id === slide.action_params);
      return product ? { ...slide, price: this.products.costOf(product) } : [];
    });
    return slider_content?.length ? { title, block: { ...block, slider_content } as SliderBlock } : null;
  }

  private hasOptions(): boolean {
    return !!everyModifier(this.product()).length || !!kitGroupsOf(this.product()).length;
  }
}
