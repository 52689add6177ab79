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
      @if (!rowsOnly()) {
        <div class="search-row">
          <span class="bone"></span>
          <span class="bone"></span>
          <span class="bone"></span>
        </div>
      }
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
  styles: `
    /* The search will stand in the header: a little above the place where the content of a page or a sheet begins. */
    :host {
      margin-top: calc(-1 * var(--s3));
    }
    :host(.rows-only) {
      margin-top: 0;
    }
    :host(.in-sheet) {
      margin-top: calc(-1 * var(--s2));
    }
    :host(.over-map) {
      margin: 0 calc(-1 * var(--gutter));
    }
    .search-row {
      display: flex;
      gap: var(--s1);
      margin-bottom: var(--s5);
    }
    :host(.over-map) .search-row {
      margin: 0 var(--gutter) var(--s2);
    }
    .search-row > * {
      width: var(--touch);
      height: var(--touch);
      border-radius: var(--r2);
    }
    .search-row > :first-child {
      flex: 1;
      margin-right: var(--s2);
      border-radius: var(--pill);
    }
  `,
  host: { '[class.rows-only]': 'rowsOnly()', '[class.in-sheet]': 'short()', '[class.over-map]': 'isMap()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointListSkeletonComponent {
  readonly isMap = input(false);
  /** Fewer and lower rows. */
  readonly short = input(false, { transform: booleanAttribute });
  /** The search stands already. */
  readonly rowsOnly = input(false, { transform: booleanAttribute });
  protected readonly points = computed(() => (this.short() ? [1, 2, 3, 4] : [1, 2, 3, 4, 5, 6]));
}
