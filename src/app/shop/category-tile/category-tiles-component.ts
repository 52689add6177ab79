import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { ShopCategory } from '../catalogue/shop-category';
import { ShopCategoryComponent } from './shop-category-component';

/** Categories as picture tiles, two in a row, or as a list. */
@Component({
  selector: 'app-category-tiles',
  imports: [ShopCategoryComponent],
  template: `
    @for (category of categories(); track category.id) {
      <app-shop-category
        [category]="category"
        [customerType]="customerType()"
        [isSearchFocus]="isSearchFocus()"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
    }
    :host(.grid) {
      grid-template-columns: 1fr 1fr;
      gap: var(--s6) var(--s3);
    }
    :host(:not(:empty)) {
      margin-bottom: var(--s6);
    }
  `,
  host: { '[class.grid]': 'customerType() === "retail"' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CategoryTilesComponent {
  readonly categories = input.required<readonly ShopCategory[]>();
  readonly customerType = input.required<'retail' | 'list'>();
  readonly isSearchFocus = input(false);
}
