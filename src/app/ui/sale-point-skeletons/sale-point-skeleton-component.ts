import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** One sale point's page while it loads: its map, or what there is to know. */
@Component({
  selector: 'app-sale-point-skeleton',
  imports: [IonSkeletonText, SkeletonAutoThemeDirective],
  template: `
    <div class="all" appSkeletonAutoTheme [class.skeleton-content__map]="isMap()">
      <div class="toggles">
        <ion-skeleton-text [animated]="true" />
        <ion-skeleton-text [animated]="true" />
      </div>
      @if (isMap()) {
        <ion-skeleton-text class="map" [animated]="true" />
      } @else {
        <div class="point tall">
          <ion-skeleton-text style="width: 60%" [animated]="true" />
          <ion-skeleton-text style="width: 80%" [animated]="true" />
          <ion-skeleton-text class="distance" style="width: 20%" [animated]="true" />
        </div>
        <ion-skeleton-text class="taxi" [animated]="true" />
      }
    </div>
  `,
  styleUrl: './sale-point-skeletons.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SalePointSkeletonComponent {
  readonly isMap = input(false);
}
