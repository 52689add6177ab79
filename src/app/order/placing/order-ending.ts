import { inject, Injectable } from '@angular/core';
import { MainPageUpdateStateService } from '../../core/main-page';
import { NavService } from '../../core/navigation';
import type { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import type { CartProducts } from '../cart/cart';
import { CartCalculation } from '../cart/cart-calculation';
import { LocalCart } from '../cart/local-cart';
import { OtherTabs } from '../cart/other-tabs';
import { SavedCart } from '../cart/saved-cart';
import { OrderCartStateService } from '../params/order-cart-state-service';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { type LastOrder, LastOrderStore } from './last-order-store';
import { OrderNews } from './order-news';

/** The last steps of an order that stands: the guest hears of it, and the cart makes room for the next one. */
@Injectable({ providedIn: 'root' })
export class OrderEnding {
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly mainPage = inject(MainPageUpdateStateService);
  private readonly cart = inject(LocalCart);
  private readonly calculation = inject(CartCalculation);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly saved = inject(SavedCart);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly news = inject(OrderNews);
  private readonly tabs = inject(OtherTabs);

  /** At a table whose order may grow. */
  get isAtTable(): boolean {
    return !!this.orderState.table?.isAddOrderAllow;
  }

  /** The order at the buyer's table to which the cart is added. */
  get openOrderId(): string {
    return this.isAtTable ? this.orderState.getOrderId() : '';
  }

  /** At a table the next cart is added to this order. */
  setOrderIdToState(orderId: string): void {
    if (this.orderState.table) this.orderState.setOrderId(orderId);
  }

  /** An order that needs no online payment. `keepsPlace`: type and place serve the next order. */
  async finishOrderProcessing(
    orderType: OrderType | null,
    order: PlacedOrder,
    keepsPlace = false,
    products = this.orderCart.products,
  ): Promise<true> {
    await this.finish(this.lastOrder.keep(order, orderType, products), this.isAtTable, keepsPlace);
    return true;
  }

  /** The cart has joined the order that is open at the table. */
  finishAddition(order_id: string, products: CartProducts): Promise<void> {
    return this.finish(this.lastOrder.keep({ order_id }, null, products), true);
  }

  /**
   * What was ordered is offered no more. What came into the cart since then stays, with the type and place it is meant
   * for. `isForTable`: the dishes are brought, and more may be added to them.
   */
  async finish(last: LastOrder, isForTable = false, keepsPlace = isForTable): Promise<void> {
    this.mainPage.bonusesChanged();
    await this.saved.asOrdered(last.ordered, async () => {
      await this.news.tell(last, isForTable ? 'table' : 'number');
      if (isForTable) void this.nav.shop();
      else if (last.money) void this.nav.main();
      if (this.cart.clearOrdered(last.ordered, keepsPlace)) void this.calculation.remoteCalcCart();
      this.lastOrder.note(last.order, { ordered: {} });
    });
    await this.tabs.catchUp(); // the news may have stood open while the guest filled the next cart in another tab
  }
}
