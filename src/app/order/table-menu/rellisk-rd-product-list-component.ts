/*
 * Draws a line for each product with its name and price, and a button for those on sale. A product
 * that is not on sale keeps its line and price, but shows the reason in place of the button.
 * Nothing is put in the cart here: a tap emits the row, and the parent decides what follows.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { CartProductRecord } from '../../core/order-records';
import { VarTextPipe } from '../../core/texts';
import { firstStepOf, isPrice, lineCost } from '../cart';
import { isOnSale } from '../gate';
import { RelliskPriceComponent } from './rellisk-price-component';

/** What the table's menu reads of a row of the catalogue. */
export interface TableMenuRow {
  /**
   * The tapped row is emitted as the same object, so the parent can still check it for modifiers
   * and kits.
   */
  product: CartProductRecord;
}

/** The menu of the brand rellisk at a table: names and prices, without pictures. */
@Component({
  selector: 'app-rellisk-rd-product-list',
  imports: [RelliskPriceComponent, VarTextPipe],
  template: `
    @for (row of productList(); track row.product.id) {
      <div class="row">
        <span class="mid">
          <b>{{ row.product.name }}</b>
          @if (!isOnSale(row.product)) {
            <span class="small second">{{
              row.product.error_message || ('shop.product.unAvailableMessage' | var_text)
            }}</span>
          }
        </span>
        <app-rellisk-price
          [price]="priceOf(row)"
          [label]="row.product.quantity_min ? ('shop.productList.regDesk.priceTitle' | var_text) : ''"
        />
        @if (isOnSale(row.product)) {
          <button
            type="button"
            class="icon-button quiet"
            [attr.aria-label]="'Добавить в корзину: ' + row.product.name"
            (click)="addToCartEvent.emit(row)"
          >
            <i class="app-icon-chevron-right" aria-hidden="true"></i>
          </button>
        }
      </div>
    }
  `,
  styles: `
    .mid {
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelliskRdProductListComponent {
  readonly productList = input.required<readonly TableMenuRow[]>();
  readonly addToCartEvent = output<TableMenuRow>();
  /**
   * A template reaches only members of its class, so the imported function is held in a field.
   */
  protected readonly isOnSale = isOnSale;

  /** Of what a tap adds: what is weighed has a least portion. */
  protected priceOf({ product }: TableMenuRow): number | undefined {
    // Without a valid price the answer is `undefined`, for which `app-rellisk-price` draws no
    // amount. A 0 would be drawn as a price.
    return isPrice(product.price) ? lineCost({ product, count: firstStepOf(product) }) : undefined;
  }
}
