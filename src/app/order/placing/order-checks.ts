import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { AlertService, ToastControllerService } from '../../core/alerts';
import { MenuTerms } from '../../core/menus';
import { VariablesStateService } from '../../core/texts';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { CartCalculation } from '../cart/cart-calculation';
import { CartTabs } from '../cart/cart-tabs';
import { unitsOf } from '../cart/ordered-lines';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { PopoverCtrlService, RegDeskPopoverTemplateSubmitCartComponent } from '../popovers';
import { OrderTelling } from '../telling/order-telling';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { type LastOrder, LastOrderStore } from './last-order-store';
import { OrderEnding } from './order-ending';
import { OrderPayment } from './order-payment';
import { OrderRequest } from './order-request';
import { UnansweredOrder } from './unanswered-order';

const CHECKING = 'Проверяем заказ…';
const LEFT = new Error('The guest has left the page');

/** What the guest reads of an order before they tap its button. */
interface InSight {
  /** What is ordered, how, where to and for when. */
  order: string;
  /** In money and in bonuses. */
  toPay: string;
  /** The saved card that will be charged. */
  card?: string;
  /** The cart keys of what a promo code has added. It may go without a change of the sum. */
  gifts: string[];
}

/** What has to be known, and what the guest has to be asked, before an order may go. */
@Injectable({ providedIn: 'root' })
export class OrderChecks {
  private readonly alerts = inject(AlertService);
  private readonly toasts = inject(ToastControllerService);
  private readonly texts = inject(VariablesStateService);
  private readonly calculation = inject(CartCalculation);
  private readonly cartStore = inject(CartStore);
  private readonly cartState = inject(CartStateService);
  private readonly menuTerms = inject(MenuTerms);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly payment = inject(OrderPayment);
  private readonly request = inject(OrderRequest);
  private readonly places = inject(ChooseAddressService);
  private readonly ending = inject(OrderEnding);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly unanswered = inject(UnansweredOrder);
  private readonly telling = inject(OrderTelling);
  private readonly tabs = inject(CartTabs);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly router = inject(Router);
  /** Fails when the guest leaves the page on which they have ordered. */
  private leaving?: Promise<never>;

  /** Whether the order that is on show now may go. If not, the guest has been told why, or does not want it. */
  async mayOrder(): Promise<boolean> {
    const starts = this.router.events.pipe(filter((event) => event instanceof NavigationStart));
    this.leaving = firstValueFrom(starts).then(() => Promise.reject(LEFT));
    try {
      return await this.findOut();
    } catch (failure) {
      return failure !== LEFT && this.refuse(failure);
    }
  }

  private async findOut(): Promise<boolean> {
    const confirmed = this.inSight;
    const isSame = () => this.inSight.order === confirmed.order;
    if (await this.hasChangedElsewhere()) return false;
    let last: LastOrder | null;
    do {
      last = await this.payment.checkLast(true);
      // Also whoever has left the page hears that the last order is paid. Else its dishes would look as if it were not.
      if (await this.payment.tellIfDone(last, true)) return false;
      await this.unlessLeft(Promise.resolve());
      if (!(await this.maySendAfter(last))) return false;
      // During the question the guest may have paid for the same cart in another tab. During a long check they may have
      // gone back to the cart, or have been told that the chosen time can't be had.
      if (!isSame() || !(await this.isReady(confirmed)) || !isSame()) return false;
      // Another tab may have ordered meanwhile. While the guest is asked about that, prices may change again.
    } while (this.unanswered.isOpen || this.hasNewsOf(last));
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
    if (!(await this.unlessLeft(this.tabs.catchUp()))) return false;
    this.cartState.setLoadingOrder(false);
    await this.alerts.alert('', 'Корзина изменилась в другой вкладке. Проверьте заказ.');
    return true;
  }

  /** Only the guest can say it of an order that may stand, or may be paid. */
  private maySendAfter(last: LastOrder | null): Promise<boolean> {
    return last?.money === 'awaited' ? this.unanswered.warnOfPayment() : this.unanswered.maySendAnother();
  }

  /** Meanwhile the money has come, or another tab has begun to pay an order. */
  private hasNewsOf(last: LastOrder | null): boolean {
    const now = this.lastOrder.read();
    return now?.order.order_id !== last?.order.order_id || now?.money !== last?.money;
  }

  private async isReady(confirmed: InSight): Promise<boolean> {
    await this.check(this.prepare());
    const { purchaseAmount } = this.cartState.calcedCart;
    if ((purchaseAmount ?? 1) <= 0 && !this.orderType.type?.isBooking) {
      const reason = this.texts.getVariable('order.error.nullOrderSum');
      return this.refuse(`${reason}. Добавьте что-нибудь ещё.`); // a present does not go alone
    }
    if (this.ending.isAtTable && !(await this.confirmAtTable())) return false;
    // The page, or the question, may have stood open for hours.
    const canHave = await this.check(this.cartStore.updateOrderTime(true));
    if (!canHave || this.cartStore.isTimeMissing || !(await this.isAsConfirmed(confirmed))) return false;
    return !(await this.hasChangedElsewhere());
  }

  /** Prices, promotions and charges change. The guest reads what is new before they order. */
  private async isAsConfirmed({ toPay, card, gifts }: InSight): Promise<boolean> {
    const before = unitsOf(this.orderCart.products);
    await this.check(this.calculation.settle());
    const { products } = this.orderCart;
    const left = unitsOf(products);
    if (Object.keys(before).some((id) => !(id in left))) return false; // the guest has been told of it
    const { canOrder = true, errorMessages } = this.cartState.calcedCart;
    const isSoldOut = Object.values(products).some(({ product }) => product.is_active === false);
    const isGiftLost = gifts.some((key) => !(key in products));
    const now = this.inSight;
    const news = [
      now.toPay !== toPay && `Теперь к оплате ${now.toPay}`,
      isGiftLost && 'Подарка к заказу больше нет',
      // Who brings the order decides how it can be paid, and may have become known only now.
      now.card && now.card !== card && 'Теперь заказ оплачивается сохранённой картой',
    ].find(Boolean);
    if (!news && canOrder && !errorMessages?.length && !isSoldOut) return true;
    this.cartState.setLoadingOrder(false);
    await this.alerts.alert(
      '',
      news
        ? `${news}. Проверьте заказ и оформите его ещё раз.`
        : 'Такой заказ уже не оформить. Посмотрите, что изменилось.',
    );
    return false;
  }

  /** The restaurant may close the table while the question stands. */
  private async confirmAtTable(): Promise<boolean> {
    const { data } = await this.popovers.createPopover(RegDeskPopoverTemplateSubmitCartComponent);
    if (data !== true || this.ending.isAtTable) return data === true;
    return this.refuse('Столик уже закрыт, поэтому заказ не отправлен. Блюда остались в корзине.');
  }

  private check<T>(work: Promise<T>): Promise<T> {
    return this.toasts.showWhile(this.unlessLeft(work), CHECKING);
  }

  /** "Back" takes the tap on the order button back, for nothing has been sent yet. */
  private unlessLeft<T>(work: Promise<T>): Promise<T> {
    return Promise.race([this.leaving!, work]);
  }

  private async prepare(): Promise<void> {
    await this.places.completeDelivery(); // forgets an address that nobody serves
    await this.telling.settle(); // else the order would be of the type and go to the place that the server knows
  }

  private get inSight(): InSight {
    const { products } = this.orderCart;
    const { paymentAmount, writeOffBonus } = this.cartState.calcedCart;
    const money = `${paymentAmount} ${this.texts.getVariable('global.currencySign')}`;
    return {
      order: JSON.stringify(unitsOf(products)) + this.menuTerms.chosen,
      toPay: writeOffBonus ? `${money} и ещё ${writeOffBonus} бонусами` : money,
      card: this.request.savedCard.card_id,
      gifts: Object.keys(products).filter((key) => products[key].product.is_promotional),
    };
  }
}
