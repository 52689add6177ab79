import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** The search over the list of sale points while they load, or over their map. */
@Component({
  selector: 'app-sale-point-list-skeleton',
  imports: [IonSkeletonText, SkeletonAutoThemeDirective],
  template: `
    <div class="all" appSkeletonAutoTheme [class.skeleton-content__map]="isMap()">
      <div class="search-row">
        <ion-skeleton-text [animated]="true" />
        <ion-skeleton-text class="square" [animated]="true" />
        <ion-skeleton-text class="square" [animated]="true" />
      </div>
      @if (isMap()) {
        <ion-skeleton-text class="map" [animated]="true" />
      } @else if (short()) {
        @for (point of [1, 2, 3, 4]; track point) {
          <div class="point">
            <ion-skeleton-text style="width: 40%" [animated]="true" />
            <ion-skeleton-text [animated]="true" />
          </div>
        }
      } @else {
        @for (point of [1, 2, 3, 4, 5, 6]; track point) {
          <div class="point">
            <ion-skeleton-text style="width: 40%" [animated]="true" />
            <ion-skeleton-text style="width: 80%" [animated]="true" />
            <ion-skeleton-text [animated]="true" />
            <ion-skeleton-text class="distance" style="width: 10%" [animated]="true" />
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
