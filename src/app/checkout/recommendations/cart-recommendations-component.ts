import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MainPageBlockImageSliderComponent } from '../../main-page/image-slider';
import { RecommendedProducts } from '../../order/gate';
import { CartRecommendations } from './cart-recommendations';

/** The sliders under the cart, from which one tap adds a product. */
@Component({
  selector: 'app-cart-recommendations',
  imports: [MainPageBlockImageSliderComponent],
  template: `
    @for (recommendation of recommendations.shown(); track recommendation) {
      <h2 class="title">{{ recommendation.title }}</h2>
      <div class="sliders">
        @for (slider of recommendation.sliders; track $index) {
          <main-page-block-image-slider
            [block]="slider.block"
            [isFromCart]="slider.isFromCart"
            (putInCart)="putInCart($event)"
          />
        }
      </div>
    }
  `,
  styles: `
    /* a slider has its own margins, counted from the edge of the screen */
    .sliders {
      display: flex;
      flex-direction: column;
      gap: var(--s4);
      margin-inline: calc(-1 * var(--gutter));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartRecommendationsComponent {
  private readonly products = inject(RecommendedProducts);
  protected readonly recommendations = inject(CartRecommendations);

  protected putInCart({ productId = '', sliderId = '' }): void {
    void this.products.put(productId, sliderId);
  }
}
