import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** A product's sheet while it loads, with or without its modifiers. */
@Component({
  selector: 'app-product-info-skeleton',
  imports: [IonSkeletonText, SkeletonAutoThemeDirective],
  template: `
    <div class="all" appSkeletonAutoTheme>
      <ion-skeleton-text class="picture" [animated]="true" />
      <ion-skeleton-text class="name" [animated]="true" />
      <ion-skeleton-text style="width: 80%" [animated]="true" />
      <ion-skeleton-text style="width: 50%" [animated]="true" />
      @if (isHasModifiers()) {
        @for (
          rows of [
            [1, 2],
            [1, 2, 3],
          ];
          track $index
        ) {
          <div>
            <ion-skeleton-text class="group-title" [animated]="true" />
            @for (row of rows; track row) {
              <div class="modifier">
                <ion-skeleton-text style="width: 80%" [animated]="true" />
                <ion-skeleton-text class="price" [animated]="true" />
                <ion-skeleton-text class="check" [animated]="true" />
              </div>
            }
          </div>
        }
      }
      <div class="footer">
        <ion-skeleton-text class="quantity" [animated]="true" />
        <ion-skeleton-text class="confirm" [animated]="true" />
      </div>
    </div>
  `,
  styleUrl: './product-info-skeleton-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductInfoSkeletonComponent {
  readonly isHasModifiers = input(false);
}
