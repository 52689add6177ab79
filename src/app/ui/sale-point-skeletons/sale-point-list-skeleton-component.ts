import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** The search over the list of sale points while they load, or over their map. */
@Component({
  selector: 'app-sale-point-list-skeleton',
  imports: [SkeletonAutoThemeDirective],
  template: `
    <div class="all bones" appSkeletonAutoTheme [class.skeleton-content__map]="isMap()">
      <div class="search-row">
        <span class="bone"></span>
        <span class="bone square"></span>
        <span class="bone square"></span>
      </div>
      @if (isMap()) {
        <span class="bone map"></span>
      } @else if (short()) {
        @for (point of [1, 2, 3, 4]; track point) {
          <div class="point">
            <span class="bone" style="width: 40%"></span>
            <span class="bone"></span>
          </div>
        }
      } @else {
        @for (point of [1, 2, 3, 4, 5, 6]; track point) {
          <div class="point">
            <span class="bone" style="width: 40%"></span>
            <span class="bone" style="width: 80%"></span>
            <span class="bone"></span>
            <span class="bone distance" style="width: 10%"></span>
          </div>
        }
      }
    </div>
  `,
  styleUrl: './sale-point-skeletons.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointListSkeletonComponent {
  readonly isMap = input(false);
  /** Fewer and lower rows, without distances. */
  readonly short = input(false, { transform: booleanAttribute });
}
