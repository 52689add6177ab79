import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import type { CartItem } from '../../order/cart';
import { RelliskPriceComponent } from '../../order/table-menu';
import { ignoreStrayTaps } from '../../ui/tap-pause';
import { rowKey } from '../cart-lines/cart-rows';
import { ShopCartUtilsService } from '../cart-lines/shop-cart-utils-service';

/**
 * The table cart of the brand rellisk: names, prices and counters, and below them the ways to the order and to the
 * menu.
 */
@Component({
  selector: 'app-rellisk-rd-cart',
  imports: [RelliskPriceComponent, VarTextPipe],
  template: `
    @for (item of productList(); track rowKey(item)) {
      <div class="row">
        <span class="mid">
          <span class="two">{{ item.product.name }}</span>
          @if (!utils.isActive(item)) {
            <span class="small refusal">{{ utils.getErrorMessage(item) }}</span>
          }
          @if (utils.getModifiers(item); as chosen) {
            <span class="small second">{{ chosen }}</span>
          }
        </span>
        <app-rellisk-price
          [price]="item.sum"
          [label]="item.product.quantity_min ? ('waiter.cart.priceTitle' | var_text) : ''"
        />
        <div class="qty" role="group" [attr.aria-label]="item.product.name">
          <button
            type="button"
            [attr.aria-label]="utils.isLast(item) ? 'Убрать' : 'Меньше'"
            (click)="utils.calculateProduct({ action: 'remove', product: item })"
          >
            <i
              [class]="utils.isLast(item) ? 'app-icon-delete' : 'app-icon-minus'"
              style="--size: 20px"
              aria-hidden="true"
            ></i>
          </button>
          <span aria-live="polite">{{ item.count }}</span>
          <button
            type="button"
            aria-label="Больше"
            (click)="utils.calculateProduct({ action: 'add', product: item })"
          >
            <i class="app-icon-plus" style="--size: 20px" aria-hidden="true"></i>
          </button>
        </div>
      </div>
    }
    <footer class="foot">
      @for (text of utils.soldOutNote(); track text) {
        <p class="notice bad" role="alert">
          <i class="app-icon-alert" style="--size: 22px" aria-hidden="true"></i>{{ text }}
        </p>
      }
      @if (!utils.isCartEmpty) {
        <button
          type="button"
          class="button main"
          [disabled]="utils.soldOut().length > 0"
          (click)="utils.goToShopOrder()"
        >
          <i class="app-icon-cocktail" style="--size: 22px" aria-hidden="true"></i>
          {{ 'waiter.cart.placeOrderLabel' | var_text }}
        </button>
      }
      <button type="button" class="button full" (click)="utils.goToShop()">
        <i class="app-icon-dinner" style="--size: 22px" aria-hidden="true"></i>
        {{ 'waiter.cart.addToOrderLabel' | var_text }}
      </button>
    </footer>
  `,
  styles: `
    :host {
      display: block;
      padding-bottom: 136px;
    }
    :host:has(.notice) {
      padding-bottom: 240px;
    }
    /* a name that would break inside a word has a line of its own */
    .row {
      flex-wrap: wrap;
      justify-content: flex-end;
    }
    .mid {
      min-width: min-content;
    }
    .two {
      overflow-wrap: break-word;
    }
    .refusal {
      color: var(--bad);
    }
    .foot {
      position: fixed;
      inset: auto 0 0;
      display: grid;
      gap: var(--s2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RelliskRdCartComponent {
  readonly productList = input.required<CartItem[]>();

  protected readonly utils = inject(ShopCartUtilsService);
  protected readonly rowKey = rowKey;

  constructor() {
    ignoreStrayTaps(); // the next line comes into the place of one that is taken out
  }
}
