import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { LibraryFunctionService } from '../../core/product';
import { ProductGate } from '../gate';
import { PopoverCtrlService, RegDeskPopoverTemplateAddToCartComponent } from '../popovers';
import { ShopCartService } from '../shop-cart';
import { RelliskRdProductListComponent, type TableMenuRow } from './rellisk-rd-product-list-component';

/** The products of a category for a guest at a table. Only the brand rellisk has such a menu. */
@Component({
  selector: 'app-registered-desk-product-list',
  imports: [RelliskRdProductListComponent],
  template: `
    @if (isRellisk()) {
      <app-rellisk-rd-product-list [productList]="productList()" (addToCartEvent)="addToCart($event)" />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegisteredDeskProductListComponent {
  readonly productList = input.required<readonly TableMenuRow[]>();
  readonly isRellisk = input(false);
  /** Shows the sheet of a product with something to choose. */
  readonly choose = input.required<(row: TableMenuRow) => Promise<void>>();

  private readonly cart = inject(ShopCartService);
  private readonly products = inject(LibraryFunctionService);
  private readonly gate = inject(ProductGate);
  private readonly popovers = inject(PopoverCtrlService);
  private isAdding = false;

  protected async addToCart(row: TableMenuRow): Promise<void> {
    if (this.isAdding) return;
    this.isAdding = true;
    try {
      const hasChoices = this.products.checkModifiers(row) || this.products.checkKit(row);
      // One more is like those in the cart, as with the plus of other menus: the sheet would only show them again.
      if (hasChoices && !this.cart.countProduct(row.product.id)) return await this.choose()(row);
      if (!(await this.gate.put({ product: row.product }))) return;
      const productName = row.product.name;
      await this.popovers.createPopover(RegDeskPopoverTemplateAddToCartComponent, { productName });
    } catch (error) {
      console.warn(error);
    } finally {
      this.isAdding = false;
    }
  }
}
