/*
 * Offers the items of one kit group as tiles and closes with the outcome of a single tap. The
 * label of a tile and the result of tapping it depend on the same two facts, whether the item is
 * selected and whether the group is required, so the two methods must change together.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { injectSheet } from '../../core/modals';
import type { ProductKitItem } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../../ui/sheet';
import { ShopProductKitItemComponent } from './shop-product-kit-item-component';

/** The items of one group of a kit. Closes with the tapped one, or with null when the guest takes the choice back. */
@Component({
  selector: 'app-shop-product-kit-select-modal',
  imports: [SheetComponent, ShopProductKitItemComponent, VarTextPipe],
  template: `
    <app-sheet [name]="'global.selectLabel' | var_text">
      <div class="grid">
        @for (item of products(); track $index) {
          <app-shop-product-kit-item
            view="vertical"
            [product]="item"
            [selected]="isSelected(item)"
            [buttonLabel]="getButtonLabel(item) | var_text"
            (buttonClick)="onSelect(item)"
          />
        }
      </div>
    </app-sheet>
  `,
  styleUrl: './item-cards.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopProductKitSelectModalComponent {
  readonly products = input.required<ProductKitItem[]>();
  readonly selectedProduct = input<ProductKitItem | null>(null);
  readonly required = input(false);

  private readonly sheet = injectSheet<'ShopProductKitSelectModalComponent'>();

  protected isSelected({ id }: ProductKitItem): boolean {
    // Compared by id, so another object for the same item still matches. With nothing selected the
    // right side is undefined and no id equals it.
    return id === this.selectedProduct()?.id;
  }

  protected getButtonLabel(item: ProductKitItem): string {
    if (!this.isSelected(item)) return 'global.selectLabel';
    return this.required() ? 'global.selectLabelVar1' : 'global.cancelLabelVar1';
  }

  protected onSelect(item: ProductKitItem): void {
    // A tap on the selected item of an optional group gives null; in a required group it gives the
    // same item again, which leaves the choice unchanged. The null is wrapped in an object so that
    // the opener can tell it from a sheet closed without an answer.
    void this.sheet.close({ product: this.isSelected(item) && !this.required() ? null : item });
  }
}
