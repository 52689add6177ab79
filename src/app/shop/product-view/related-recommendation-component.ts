import { ChangeDetectionStrategy, Component, inject, model, output } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map, take } from 'rxjs';
import type { CartProductRecord } from '../../core/order-records';
import { ProductInfoStateService } from '../../core/product';
import type { SliderBlock } from '../../main-page/data';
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
  /** The first ones: later ones belong to a product in a sheet over this one. */
  protected readonly recommendation = toSignal(
    inject(ProductInfoStateService).recommendations$.pipe(
      map((value) => (Array.isArray(value) ? { title: '', block: undefined } : value)),
      filter(({ block }) => !!block?.slider_content?.length),
      map(({ title, block }) => ({ title, block: block as SliderBlock })),
      take(1),
    ),
  );
}
