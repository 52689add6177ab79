import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Product cards while they load: six tiles in a "column" list, five rows in a "row" list, else nothing. */
@Component({
  selector: 'app-product-cards-skeleton',
  template: `
    @if (viewType() === 'column') {
      @for (card of [1, 2, 3, 4, 5, 6]; track card) {
        <div class="column-card">
          <span class="bone picture"></span>
          <span class="bone name"></span>
          <span class="bone price"></span>
        </div>
      }
    } @else if (viewType() === 'row') {
      @for (card of [1, 2, 3, 4, 5]; track card) {
        <div class="row-card">
          <span class="bone picture"></span>
          <span class="bone name"></span>
          <span class="bone price"></span>
          <span class="bone wide-button"></span>
        </div>
      }
    }
  `,
  styleUrl: './product-cards-skeleton-component.css',
  host: { class: 'list bones', '[class]': 'viewType()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductCardsSkeletonComponent {
  readonly viewType = input<string>();
}
