import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ProductInfoStateService } from '../../core/product';
import type { SliderBlock } from '../../main-page/data';
import { MainPageBlockImageSliderComponent } from '../../main-page/image-slider';
import { RecommendedProducts } from '../../order/gate';

/** What goes well with the product on show: a tap on a price puts it into the cart. */
@Component({
  selector: 'app-related-recommendation',
  imports: [MainPageBlockImageSliderComponent],
  template: `
    @for (section of sections(); track section.block) {
      <h3 class="title">{{ section.title }}</h3>
      <main-page-block-image-slider
        [attr.aria-busy]="isAdding()"
        [block]="section.block"
        [isFromItemPage]="true"
        (putInCart)="putInCart($event.productId)"
      />
      <p class="small second cut" role="status">{{ added() && 'В корзине: ' + added() }}</p>
    }
  `,
  styles: `
    [aria-busy='true'] {
      opacity: 0.5;
      transition: opacity var(--calm);
    }
    p {
      min-height: var(--l1);
      margin-top: var(--s2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelatedRecommendationComponent {
  private readonly products = inject(RecommendedProducts);
  private readonly recommendation = toSignal(inject(ProductInfoStateService).recommendations$);

  /** One or none, as a list: other slides need a new slider. */
  protected readonly sections = computed(() => {
    const value = this.recommendation();
    if (!value || Array.isArray(value) || !value.block?.slider_content?.length) return [];
    return [{ title: value.title && `${value.title}:`, block: value.block as SliderBlock }];
  });
  protected readonly isAdding = signal(false);
  /** The cart is hidden behind the sheet: this line tells that the tap has worked. */
  protected readonly added = signal('');

  protected async putInCart(productId = ''): Promise<void> {
    if (this.isAdding()) return;
    this.isAdding.set(true);
    const product = await this.products.put(productId);
    this.isAdding.set(false);
    if (product) this.added.set(product.name);
  }
}
