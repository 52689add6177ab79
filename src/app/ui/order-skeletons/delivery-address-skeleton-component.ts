import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** The sheet of delivery addresses while they load. */
@Component({
  selector: 'app-delivery-address-skeleton',
  imports: [IonSkeletonText, SkeletonAutoThemeDirective],
  template: `
    <div class="all" appSkeletonAutoTheme>
      @for (width of [50, 70, 30]; track width) {
        <div class="address">
          <ion-skeleton-text style="width: 6%" [animated]="true" />
          <ion-skeleton-text [style.width.%]="width" [animated]="true" />
        </div>
      }
      <ion-skeleton-text class="confirm" [animated]="true" />
    </div>
  `,
  styles: `
    :host,
    .all {
      display: flex;
      flex-direction: column;
      flex: 1;
      min-height: 100%;
    }
    .address {
      display: flex;
      gap: var(--s3);
      padding: var(--s4) 0;
    }
    .address + .address {
      border-top: 1px solid var(--soft);
    }
    ion-skeleton-text {
      --border-radius: 5px;
      height: 18px;
    }
    .confirm {
      margin-top: auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeliveryAddressSkeletonComponent {}
