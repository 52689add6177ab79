import { inject, Injectable } from '@angular/core';
import { MainPageUpdateStateService } from '../../core/main-page';
import type { SheetHeight } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { LocalCart } from '../cart/local-cart';
import { CartStore } from '../params/cart-store';
import { SavedCart } from '../cart/saved-cart';
import { type PlacedOrder, quietly } from './placed-order';

/** Shows what has become of an order, and makes room for the next one. */
@Injectable({ providedIn: 'root' })
export class OrderEnding {
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly mainPage = inject(MainPageUpdateStateService);
  private readonly cart = inject(LocalCart);
  private readonly cartStore = inject(CartStore);
  private readonly saved = inject(SavedCart);

  /** At a table whose order may grow. */
  get isAtTable(): boolean {
    const { deskNumber, isAddOrderAllow } = this.orderState.getOrderState();
    return !!deskNumber && isAddOrderAllow;
  }

  /** At a table the next cart is added to this order. */
  setOrderIdToState(orderId: string): void {
    if (this.orderState.getOrderState().deskNumber) this.orderState.setOrderId(orderId);
  }

  /** The last steps of an order that stands. Its cart is offered no more, and the new bonuses show. */
  asOrdered(steps: () => Promise<void>): Promise<void> {
    this.mainPage.bonusesChanged();
    return this.saved.asOrdered(steps);
  }

  /** At a table no result is shown. */
  async finishOrderProcessing(
    orderType: OrderType | null,
    order: PlacedOrder,
    keepsPlace = false,
  ): Promise<true> {
    if (this.isAtTable) {
      await this.cart.clear(keepsPlace);
      void this.nav.shop();
      return true;
    }
    await quietly(() => this.showResult(orderType, order, 'auto-height'));
    if (!keepsPlace) this.deleteOrderValue();
    await this.cart.clear(keepsPlace);
    return true;
  }

  /** Forgets the order type and the place of the order. */
  deleteOrderValue(): void {
    this.cartStore.clearTypeAndPlace();
  }

  showResult(orderType: OrderType | null, result: PlacedOrder, cssClass: SheetHeight): Promise<unknown> {
    return this.nav.openModal('ShopOrderResultModal', { cssClass }, { orderType, result });
  }
}
