import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';

/** Category tiles, two in a row. */
@Component({
  selector: 'app-catalog-skeleton-default',
  imports: [IonSkeletonText],
  template: `
    @for (tile of [1, 2, 3, 4, 5, 6]; track tile) {
      <div>
        <ion-skeleton-text class="picture" [animated]="true" />
        <ion-skeleton-text class="name" [animated]="true" />
      </div>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 1fr 1fr;
      align-items: stretch;
      gap: var(--s6) var(--s3);
      padding: 0;
    }
    .picture {
      --border-radius: var(--r3);
      height: auto;
      margin: 0;
      aspect-ratio: 1;
    }
    .name {
      width: 60%;
      height: 14px;
      margin: 11px var(--s1) 3px;
    }
  `,
  host: { class: 'list', '[class]': 'viewType()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CatalogSkeletonDefaultComponent {
  readonly viewType = input<string>();
}
