import { inject, Injectable } from '@angular/core';
import { MainPageUpdateStateService } from '../../core/main-page';
import { NavService } from '../../core/navigation';
import type { Cart } from '../../core/order-records';
import type { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { CartCalculation } from '../cart/cart-calculation';
import { CartTabs } from '../cart/cart-tabs';
import { LocalCart } from '../cart/local-cart';
import { SavedCart } from '../cart/saved-cart';
import { OrderCartStateService } from '../params/order-cart-state-service';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { type LastOrder, LastOrderStore, type Money } from './last-order-store';
import { OrderNews } from './order-news';

interface Ending {
  /** The waiter brings the dishes, and more may be added to the order. */
  isForTable?: boolean;
  /** Type and place serve the next order. */
  keepsPlace?: boolean;
  /** The guest has just tapped the order button for the next one. */
  hasTapped?: boolean;
}

/** What follows once the server has taken an order: the guest hears of it, and the cart makes room for the next one. */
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
  private readonly tabs = inject(CartTabs);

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

  /** The server has taken the order. From now on the app remembers it, also when it is closed. */
  async keep(order: PlacedOrder, type: OrderType | null, cart: Cart, money?: Money): Promise<LastOrder> {
    this.setOrderIdToState(order.order_id);
    const table = this.orderState.table?.deskTitle;
    const last = this.lastOrder.keep({ order, typeCode: type?.code, table, touchedAt: Date.now(), money });
    await this.tabs.catchUp(); // the guest may have chosen more in another tab meanwhile
    this.cart.noteOrdered(cart);
    // Without a payment `finish` saves it at once, and no other tab may see the ordered dishes before that.
    if (money) this.saved.saveNow();
    return last;
  }

  /** For an order that needs no online payment. `keepsPlace`: type and place serve the next order. */
  async finishOrderProcessing(
    orderType: OrderType | null,
    order: PlacedOrder,
    keepsPlace = false,
    cart = this.orderCart.cart!,
  ): Promise<true> {
    const last = await this.keep(order, orderType, cart);
    await this.finish(last, { isForTable: this.isAtTable, keepsPlace });
    return true;
  }

  /** Tells the guest of an order that stands, and takes its dishes out of the cart. */
  async finish(last: LastOrder, ending: Ending = {}): Promise<void> {
    const { isForTable = false, keepsPlace = isForTable, hasTapped } = ending;
    this.mainPage.bonusesChanged();
    await this.saved.asOrdered(async () => {
      await this.news.tell(last, isForTable ? 'table' : 'number', { hasTapped });
      if (isForTable) void this.nav.shop();
      if (this.cart.clearOrdered(keepsPlace)) void this.calculation.remoteCalcCart();
    });
    await this.tabs.catchUp(); // the news may have stood open while the guest filled the next cart in another tab
  }
}
