import { inject, Injectable } from '@angular/core';
import { MainPageUpdateStateService } from '../../core/main-page';
import type { SheetHeight } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import type { CartProducts } from '../cart/cart';
import { CartCalculation } from '../cart/cart-calculation';
import { LocalCart } from '../cart/local-cart';
import { SavedCart } from '../cart/saved-cart';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import type { PlacedOrder } from '../result-sheet/placed-order';
import { quietly } from './quietly';

/** Shows what has become of an order, and makes room for the next one. */
@Injectable({ providedIn: 'root' })
export class OrderEnding {
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly mainPage = inject(MainPageUpdateStateService);
  private readonly cart = inject(LocalCart);
  private readonly calculation = inject(CartCalculation);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly saved = inject(SavedCart);

  /** At a table whose order may grow. */
  get isAtTable(): boolean {
    return !!this.orderState.table?.isAddOrderAllow;
  }

  /** At a table the next cart is added to this order. */
  setOrderIdToState(orderId: string): void {
    if (this.orderState.table) this.orderState.setOrderId(orderId);
  }

  /** The last steps of an order that stands. What was ordered is offered no more, and the new bonuses show. */
  asOrdered(ordered: CartProducts, steps: () => Promise<void>): Promise<void> {
    this.mainPage.bonusesChanged();
    return this.saved.asOrdered(ordered, steps);
  }

  /** At a table no result is shown. */
  async finishOrderProcessing(
    orderType: OrderType | null,
    order: PlacedOrder,
    keepsPlace = false,
    ordered = this.orderCart.products,
  ): Promise<true> {
    if (this.isAtTable) {
      this.clear(ordered, keepsPlace);
      void this.nav.shop();
      return true;
    }
    await quietly(() => this.showResult(orderType, order, 'auto-height'));
    this.clear(ordered, keepsPlace);
    return true;
  }

  /** Empties the cart of what was ordered. What came in since then stays, with the type and place it is meant for. */
  clear(ordered: CartProducts, keepsPlace = false): void {
    if (this.cart.clearOrdered(ordered, keepsPlace)) void this.calculation.remoteCalcCart();
  }

  /** Forgets the order type and the place of the order. */
  deleteOrderValue(): void {
    this.cartStore.clearTypeAndPlace();
  }

  /** `movesOn`: from there the app goes to its main page. */
  showResult(
    orderType: OrderType | null,
    result: PlacedOrder,
    cssClass: SheetHeight,
    movesOn = true,
  ): Promise<unknown> {
    const inputs = { orderType, result, ...(!movesOn && { movesOn }) };
    return this.nav.openModal('ShopOrderResultModal', { cssClass }, inputs);
  }
}
