import { afterEveryRender, ChangeDetectionStrategy, Component, ElementRef, inject } from '@angular/core';
import { RecommendedSliderComponent } from '../../shop/recommended';
import { PageComponent } from '../../ui/page';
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
  host: { '(document:pointerdown)': 'note($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartRecommendationsComponent {
  protected readonly recommendations = inject(CartRecommendations);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly page = inject(PageComponent);
  /** How far down the page they stand. Known while the guest taps here and nowhere else. */
  private top?: number;

  constructor() {
    afterEveryRender(() => this.stayUnderFinger());
  }

  protected note({ target }: Event): void {
    this.top = this.host.contains(target as Node) ? this.host.offsetTop : undefined;
  }

  /** A tap adds a line to the cart above. Not every browser keeps what is below it in its place: Safari doesn't. */
  private stayUnderFinger(): void {
    if (this.top === undefined) return;
    const movedBy = this.host.offsetTop - this.top;
    if (!movedBy) return;
    this.top += movedBy;
    void this.page.content().scrollByPoint(0, movedBy, 0);
  }
}
