import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';

/** Product cards while they load: six tiles in a "column" list, five rows in a "row" list, else nothing. */
@Component({
  selector: 'app-product-cards-skeleton',
  imports: [IonSkeletonText],
  template: `
    @if (viewType() === 'column') {
      @for (card of [1, 2, 3, 4, 5, 6]; track card) {
        <div class="column-card">
          <ion-skeleton-text class="picture" [animated]="true" />
          <ion-skeleton-text class="name" [animated]="true" />
          <ion-skeleton-text class="price" [animated]="true" />
        </div>
      }
    } @else if (viewType() === 'row') {
      @for (card of [1, 2, 3, 4, 5]; track card) {
        <div class="row-card">
          <ion-skeleton-text class="picture" [animated]="true" />
          <ion-skeleton-text class="name" [animated]="true" />
          <ion-skeleton-text class="price" [animated]="true" />
          <ion-skeleton-text class="wide-button" [animated]="true" />
        </div>
      }
    }
  `,
  styleUrl: './product-cards-skeleton-component.css',
  host: { class: 'list', '[class]': 'viewType()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductCardsSkeletonComponent {
  readonly viewType = input<string>();
}
