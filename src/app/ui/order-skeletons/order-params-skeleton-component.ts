import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** The sheet of order parameters while the addresses load. */
@Component({
  selector: 'app-order-params-skeleton',
  imports: [IonSkeletonText, SkeletonAutoThemeDirective],
  template: `
    <div class="all" appSkeletonAutoTheme>
      <ion-skeleton-text style="height: 35px" [animated]="true" />
      @for (item of [1, 2]; track item) {
        <div class="item">
          <ion-skeleton-text style="width: 50%" [animated]="true" />
          <ion-skeleton-text style="width: 30%" [animated]="true" />
        </div>
      }
      <ion-skeleton-text style="height: 40px" [animated]="true" />
    </div>
  `,
  styles: `
    .all {
      display: grid;
      gap: var(--s6);
    }
    .item {
      display: grid;
      gap: var(--s2);
    }
    ion-skeleton-text {
      height: 20px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderParamsSkeletonComponent {}
