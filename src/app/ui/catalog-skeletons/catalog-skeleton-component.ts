import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';
import { CatalogSkeletonDefaultComponent } from './catalog-skeleton-default-component';
import { CatalogSkeletonSliderComponent } from './catalog-skeleton-slider-component';

/** The categories while they load: as a slider over products, or as tiles. */
@Component({
  selector: 'app-catalog-skeleton',
  imports: [CatalogSkeletonDefaultComponent, CatalogSkeletonSliderComponent, SkeletonAutoThemeDirective],
  template: `
    <div appSkeletonAutoTheme>
      @if (isSlider()) {
        <app-catalog-skeleton-slider [viewType]="viewType()" />
      } @else {
        <app-catalog-skeleton-default [viewType]="viewType()" />
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CatalogSkeletonComponent {
  readonly isSlider = input(false);
  readonly viewType = input<string>();
}
