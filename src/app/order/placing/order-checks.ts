import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { ConnectionWarning } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { unitsOf } from '../cart/ordered-lines';
import { OtherTabs } from '../cart/other-tabs';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { PopoverCtrlService, RegDeskPopoverTemplateSubmitCartComponent } from '../popovers';
import { OrderTelling } from '../telling/order-telling';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { LastOrderStore } from './last-order-store';
import { OrderEnding } from './order-ending';
import { OrderPayment } from './order-payment';
import { UnansweredOrder } from './unanswered-order';

/** A tap may bring up the thanks for an earlier order, which the guest would take for those for the new one. */
const NOT_ORDERED_YET = 'Это был ваш прошлый заказ. То, что сейчас в корзине, ещё не заказано.';

/** What has to be known, and what the guest has to be asked, before an order may go. */
@Injectable({ providedIn: 'root' })
export class OrderChecks {
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly cartStore = inject(CartStore);
  private readonly cartState = inject(CartStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly payment = inject(OrderPayment);
  private readonly places = inject(ChooseAddressService);
  private readonly ending = inject(OrderEnding);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly unanswered = inject(UnansweredOrder);
  private readonly telling = inject(OrderTelling);
  private readonly tabs = inject(OtherTabs);
  private readonly popovers = inject(PopoverCtrlService);
  /** At the last tap the server did not say whether an earlier payment has gone through. */
  private hadNoAnswer = false;

  /** Whether the order that is on show now may go. If not, the guest has been told why, or does not want it. */
  async mayOrder(): Promise<boolean> {
    const confirmed = this.shown;
    if (await this.hasChangedElsewhere()) return false;
    let lastId: string | undefined;
    do {
      if (!(await this.mayFollowLast())) return false;
      // While the question stood, the guest may have paid for the same cart in another tab.
      if (this.shown !== confirmed) return false;
      lastId = this.lastId;
      if (!(await this.isReady())) return false;
      // On a poor line the guest may have gone back to the cart meanwhile, and has not seen what the new one costs. Or
      // another check has just told that the chosen time can't be had.
      if (this.shown !== confirmed) return false;
    } while (this.lastId !== lastId); // another tab has begun to pay an order
    return true;
  }

  /** The page takes taps again while the guest reads why nothing has been ordered. */
  async refuse(reason: unknown): Promise<false> {
    this.cartState.setLoadingOrder(false);
    await this.alerts.error(reason);
    return false;
  }

  /** Whether another tab of the browser has changed the cart or ordered it. Then the guest has been told so. */
  private async hasChangedElsewhere(): Promise<boolean> {
    if (!(await this.tabs.catchUp())) return false;
    this.cartState.setLoadingOrder(false);
    await this.alerts.alert('', 'Корзина изменилась в другой вкладке. Проверьте заказ.');
    return true;
  }

  /** The bank may have taken the money for this cart after its page had closed. */
  private async mayFollowLast(): Promise<boolean> {
    try {
      if (await this.payment.settleLastOrder()) {
        if (this.orderCart.count) await this.alerts.alert('', NOT_ORDERED_YET);
        return false;
      }
      this.hadNoAnswer = false;
    } catch (failure) {
      const { url, status } = failure as Partial<ConnectionWarning>;
      const isSilent = !!url && !status;
      const isFirstTime = isSilent && !this.hadNoAnswer;
      this.hadNoAnswer = isSilent;
      if (isFirstTime) return this.refuse(failure);
      return this.unanswered.warnOfPayment(); // nobody can say any more, and that must not hold up every order to come
    }
    return this.payment.isAwaitingMoney ? this.unanswered.warnOfPayment() : this.unanswered.maySendAnother();
  }

  private async isReady(): Promise<boolean> {
    try {
      await this.places.completeDelivery(); // forgets an address that nobody serves
      await this.telling.settle(); // else the order would be of the type and go to the place that the server knows
    } catch (failure) {
      return this.refuse(failure);
    }
    const { purchaseAmount } = this.cartState.calcedCart;
    if ((purchaseAmount ?? 1) <= 0 && !this.orderType.type?.isBooking) {
      return this.refuse(this.texts.getVariable('order.error.nullOrderSum'));
    }
    if (this.ending.isAtTable && !(await this.confirmAtTable())) return false;
    // All this may have taken so long that the guest has ordered in another tab.
    if ((await this.hasChangedElsewhere()) || !(await this.unanswered.maySendAnother())) return false;
    // The page, or the question, may have stood open for hours.
    return (await this.cartStore.updateOrderTime(true)) && !this.cartStore.isTimeMissing;
  }

  /** The restaurant may close the table while the question stands. */
  private async confirmAtTable(): Promise<boolean> {
    const { data } = await this.popovers.createPopover(RegDeskPopoverTemplateSubmitCartComponent);
    if (data !== true || this.ending.isAtTable) return data === true;
    return this.refuse('Столик уже закрыт, поэтому заказ не отправлен. Блюда остались в корзине.');
  }

  private get lastId(): string | undefined {
    return this.lastOrder.read()?.order.order_id;
  }

  /** What is ordered, how, where to and for when. */
  private get shown(): string {
    const { orderType, orderSalePoint, deliveryAddressId, timeWish } = this.cartStore.cartParams;
    const place = [orderType?.code, orderSalePoint?.id, deliveryAddressId];
    return JSON.stringify([unitsOf(this.orderCart.products), ...place, timeWish]);
  }
}
