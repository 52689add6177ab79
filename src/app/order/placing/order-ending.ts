import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { MainPageUpdateStateService } from '../../core/main-page';
import { NavService } from '../../core/navigation';
import { OfflinePageHold } from '../../core/network';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import type { CartProducts } from '../cart/cart';
import { CartCalculation } from '../cart/cart-calculation';
import { LocalCart } from '../cart/local-cart';
import { OtherTabs } from '../cart/other-tabs';
import { SavedCart } from '../cart/saved-cart';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { PopoverCtrlService, RegDeskPopoverTemplateAcceptedOrderComponent } from '../popovers';
import { orderNumber, type PlacedOrder } from '../result-sheet/placed-order';
import { LastOrderStore } from './last-order-store';
import { quietly } from './quietly';

/** Shows what has become of an order, and makes room for the next one. */
@Injectable({ providedIn: 'root' })
export class OrderEnding {
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly nav = inject(NavService);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly offlinePage = inject(OfflinePageHold);
  private readonly orderState = inject(OrderStateService);
  private readonly mainPage = inject(MainPageUpdateStateService);
  private readonly cart = inject(LocalCart);
  private readonly calculation = inject(CartCalculation);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly saved = inject(SavedCart);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly tabs = inject(OtherTabs);

  /** At a table whose order may grow. */
  get isAtTable(): boolean {
    return !!this.orderState.table?.isAddOrderAllow;
  }

  /** At a table the next cart is added to this order. */
  setOrderIdToState(orderId: string): void {
    if (this.orderState.table) this.orderState.setOrderId(orderId);
  }

  /** The last steps of an order that stands. What was ordered is offered no more, and the new bonuses show. */
  async asOrdered(ordered: CartProducts, steps: () => Promise<void>): Promise<void> {
    this.mainPage.bonusesChanged();
    await this.saved.asOrdered(ordered, steps);
    await this.tabs.catchUp(); // the result may have stood open while the guest filled the next cart in another tab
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
    await this.showResult(orderType, order);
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

  /**
   * Shows the order's number, or why there is no order. Once the guest has closed that, the next start has nothing more to
   * tell. `movesOn`: from there the app goes to its main page.
   */
  async showResult(orderType: OrderType | null, order: PlacedOrder, movesOn = true): Promise<void> {
    const cssClass = order.continue_payment ? 'medium-height' : 'auto-height';
    const inputs = { orderType, result: order, ...(!movesOn && { movesOn }) };
    const openSheet = () => this.nav.openModal('ShopOrderResultModal', { cssClass }, inputs);
    const isRead = await this.offlinePage.during(
      async () =>
        (await quietly(async () => (await openSheet()) === undefined)) ||
        (await quietly(() => this.tellInWords(order, movesOn))),
    );
    if (isRead) this.lastOrder.forget(order);
  }

  /** At a table there is no number to read. */
  async showAccepted(): Promise<void> {
    const answer = await quietly(() =>
      this.popovers.createPopover(RegDeskPopoverTemplateAcceptedOrderComponent),
    );
    const text = this.texts.getVariable('waiter.modal.orderAccepted.header');
    if (answer?.data === true || (await quietly(() => this.alerts.alert('', text)))) this.lastOrder.forget();
  }

  /** The sheet was refused or taken away, or its code has not come. Answers whether this has been read. */
  private async tellInWords(order: PlacedOrder, movesOn: boolean): Promise<boolean> {
    const label = this.texts.getVariable('modal.orderResult.orderNumberLabel');
    const isRead = order.error
      ? await this.alerts.error(order.error)
      : await this.alerts.alert('Заказ принят', `${label} ${orderNumber(order)}`);
    if (movesOn) void this.nav.main();
    return isRead;
  }
}
