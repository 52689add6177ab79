import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';
import { ProductCardsSkeletonComponent } from './product-cards-skeleton-component';

/** The product list while it loads. */
@Component({
  selector: 'app-product-skeleton',
  imports: [ProductCardsSkeletonComponent, SkeletonAutoThemeDirective],
  template: `<app-product-cards-skeleton appSkeletonAutoTheme [viewType]="viewType()" />`,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductSkeletonComponent {
  readonly viewType = input<string>();
}
