import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';

/** Holds the place of a field that loads. */
@Component({
  selector: 'app-skeleton-input',
  imports: [IonSkeletonText],
  template: '<ion-skeleton-text [animated]="true" />',
  styles: `
    ion-skeleton-text {
      --border-radius: var(--r2);
      height: var(--skeleton-height, 56px);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SkeletonInputComponent {}
