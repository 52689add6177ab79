import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RecommendedSliderComponent } from '../../shop/recommended';
import { CartRecommendations } from './cart-recommendations';

/** The sliders under the cart, from which one tap adds a product. */
@Component({
  selector: 'app-cart-recommendations',
  imports: [RecommendedSliderComponent],
  template: `
    @for (recommendation of recommendations.shown(); track recommendation) {
      <h2 class="title">{{ recommendation.title }}</h2>
      @for (block of recommendation.sliders; track $index) {
        <app-recommended-slider
          [block]="block"
          [isFromCart]="true"
          (showProduct)="recommendations.showProduct($event)"
        />
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartRecommendationsComponent {
  protected readonly recommendations = inject(CartRecommendations);
}
