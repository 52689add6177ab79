import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** The search over the list of sale points while they load, or over their map. */
@Component({
  selector: 'app-sale-point-list-skeleton',
  imports: [SkeletonAutoThemeDirective],
  template: `
    <div
      class="all bones"
      appSkeletonAutoTheme
      [class.skeleton-content__map]="isMap()"
      [class.short]="short()"
    >
      <div class="search-row">
        <span class="bone"></span>
        <span class="bone square"></span>
        <span class="bone square"></span>
      </div>
      @if (isMap()) {
        <span class="bone map"></span>
      } @else {
        <!-- two bones a row, and nothing around them: each element more is felt while the page slides in -->
        @for (point of points(); track point) {
          <span class="bone hours"></span>
          <span class="bone name"></span>
        }
      }
    </div>
  `,
  styleUrl: './sale-point-skeletons.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointListSkeletonComponent {
  readonly isMap = input(false);
  /** Fewer and lower rows. */
  readonly short = input(false, { transform: booleanAttribute });
  protected readonly points = computed(() => (this.short() ? [1, 2, 3, 4] : [1, 2, 3, 4, 5, 6]));
}
