import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { ProductCardsSkeletonComponent } from './product-cards-skeleton-component';

/** Category chips over product cards. */
@Component({
  selector: 'app-catalog-skeleton-slider',
  imports: [IonSkeletonText, ProductCardsSkeletonComponent],
  template: `
    <div class="chips-row">
      @for (width of [20, 15, 20, 25, 30]; track $index) {
        <ion-skeleton-text [animated]="true" [style.width.%]="width" />
      }
    </div>
    <app-product-cards-skeleton [viewType]="viewType()" />
  `,
  styles: `
    :host {
      display: block;
      padding: 0;
    }
    .chips-row {
      display: flex;
      gap: var(--s2);
      margin: 0 calc(-1 * var(--gutter)) var(--s3) 0;
      overflow: hidden;
    }
    .chips-row > * {
      --border-radius: var(--pill);
      flex: none;
      height: var(--touch);
      margin: 0;
    }
  `,
  host: { '[class]': 'viewType()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CatalogSkeletonSliderComponent {
  readonly viewType = input<string>();
}
