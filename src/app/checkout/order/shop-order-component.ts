import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OrderStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { roundTo2 } from '../../order/cart';
import { DeliveryOverrideService } from '../../order/override';
import {
  CartStateService,
  CartStore,
  OrderCartStateService,
  OrderCommentStateService,
  OrderParamsUserInfoStateService,
} from '../../order/params';
import { PresentService } from '../../order/presents';
import {
  ORDER_ROW_TEXTS,
  ORDER_SCREEN_PROVIDERS,
  OrderCommentComponent,
  OrderCustomerRowComponent,
  OrderNoteComponent,
  OrderParamsAndPageService,
  OrderPaymentRowComponent,
  OrderPlaceRowComponent,
  OrderReadyNoteComponent,
  OrderScreenSetUp,
  OrderTimeRowComponent,
  OrderTypeRowComponent,
} from '../../order/rows';
import { ShopCartService } from '../../order/shop-cart';
import { MobileOrderService } from '../../order/table';
import { RegisteredDeskButtonsComponent } from '../../order/table-buttons';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { PageComponent } from '../../ui/page';
import { StrayTaps, TapPauseDirective } from '../../ui/tap-pause';
import { withoutPresents } from '../cart-lines/cart-rows';
import { ShopCartUtilsService } from '../cart-lines/shop-cart-utils-service';
import { CartNoticesComponent } from '../sums/cart-notices-component';
import { CartTotalsComponent } from '../sums/cart-totals-component';
import { CheckoutFooterComponent } from '../sums/checkout-footer-component';
import { ProposedPayment } from './proposed-payment';

const ROW_TEXTS = {
  at: 'shop.order.time.separator',
  from: 'shop.order.time.fromPeriod',
  till: 'shop.order.time.toPeriod',
  duringHours: 'shop.order.takeOrder.inWorkingTimeMessage',
  readySoon: 'shop.order.takeOrder.readyInMessage',
  payment: 'shop.order.payments.methodLabel',
  anotherCard: 'shop.order.payments.anotherCardLabel',
  changeFrom: 'shop.order.payments.changeFromLabel',
  changeFromPlaceholder: 'shop.order.payments.changeInputPlaceholder',
};

/** The last look at an order: how, where, when, for whom and how it is paid. At a table there is less to ask. */
@Component({
  selector: 'app-shop-order',
  imports: [
    CartNoticesComponent,
    CartTotalsComponent,
    CheckoutFooterComponent,
    OrderCommentComponent,
    OrderCustomerRowComponent,
    OrderNoteComponent,
    OrderPaymentRowComponent,
    OrderPlaceRowComponent,
    OrderReadyNoteComponent,
    OrderTimeRowComponent,
    OrderTypeRowComponent,
    PageComponent,
    RegisteredDeskButtonsComponent,
    TapPauseDirective,
    VarTextPipe,
  ],
  providers: [ORDER_SCREEN_PROVIDERS, { provide: ORDER_ROW_TEXTS, useValue: ROW_TEXTS }],
  templateUrl: './shop-order-component.html',
  styles: `
    .form {
      display: contents;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopOrderComponent {
  private readonly router = inject(Router);
  private readonly alerts = inject(AlertService);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly cart = inject(ShopCartService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly comment = inject(OrderCommentStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly lines = inject(ShopCartUtilsService);
  private readonly presents = inject(PresentService);
  private readonly strayTaps = inject(StrayTaps);
  private readonly mobileOrder = inject(MobileOrderService);
  protected readonly screen = inject(OrderScreenSetUp);
  protected readonly choices = inject(OrderParamsAndPageService);
  protected readonly cartState = inject(CartStateService);
  protected readonly cartStore = inject(CartStore);
  protected readonly override = inject(DeliveryOverrideService);

  private readonly commentBlock = viewChild(OrderCommentComponent);
  private readonly customerRow = viewChild(OrderCustomerRowComponent);
  private readonly paymentRow = viewChild(OrderPaymentRowComponent);
  /** Until the result or the payment has been closed. */
  private readonly isPlacing = signal(false);
  protected readonly commentWasChecked = signal(false);

  protected readonly table = computed(() => this.orderState.table);
  private readonly productsList = computed(() => Object.values(this.orderCart.products));
  /** As the bill names them: what one unit costs with all that was chosen for it, and the presents for nothing. */
  protected readonly tableLines = computed(() => {
    const { presentsOfOrder } = this.presents;
    const paid = withoutPresents(this.cart.prepareItemsForCart(), presentsOfOrder);
    return [
      ...paid.map(({ product, count, sum }) => ({ name: product.name, count, price: roundTo2(sum / count) })),
      ...presentsOfOrder.map(({ name }) => ({ name, count: 1, price: 0 })),
    ];
  });
  protected readonly isNameMissing = computed(() => !this.userInfo.checkValidFullName());
  /** A sale point without a name is none. */
  protected readonly isAddressEmpty = computed(
    () =>
      this.cartStore.isAddressEmpty ||
      (!!this.orderType.type?.needSalePoint && !this.place.orderSalePoint?.name),
  );
  private readonly unsold = computed(() =>
    this.isAddressEmpty() ? [] : this.productsList().filter((line) => !this.lines.isSoldHere(line)),
  );

  protected readonly errors = computed(() => {
    const { refusal } = this.choices;
    const own = {
      invalidNameMessage: this.isNameMissing() && !this.table(),
      deliveryTimeOrAddressInvalid: this.isAddressEmpty() && !refusal,
    };
    const texts = Object.entries(own).flatMap(([name, holds]) =>
      holds ? this.texts.getVariable(`shop.order.notifications.${name}`) : [],
    );
    const unsold = this.unsold().map(({ product }) => product.name);
    if (unsold.length) {
      const message = this.texts.getVariable('shop.order.notifications.unavailableItemsMessage');
      texts.push(`${message} Недоступны: ${unsold.join(', ')}.`);
    }
    return [...(refusal ? [refusal] : []), ...texts, ...(this.cartState.calcedCart.errorMessages ?? [])];
  });

  /** The server has refused the promo code, so it no longer counts. The code has its field in the cart only. */
  protected readonly refusedCode = computed(() => {
    const { refusedPromocode } = this.cartState;
    return refusedPromocode ? [refusedPromocode.reason] : [];
  });

  protected readonly isHeldBack = computed(
    () =>
      this.isPlacing() ||
      this.cart.isBusy() || // with an order that was sent before the guest left this page and came back
      this.isAddressEmpty() ||
      this.cartStore.isTimeMissing ||
      this.unsold().length > 0 ||
      !!this.cartState.calcedCart.errorMessages?.length ||
      // else a quick buyer would be asked for a new card, although one is saved
      (this.cartStore.isCardPayment && !this.screen.areCardsKnown()),
  );

  constructor() {
    this.leaveWhenEmpty();
    void this.calculate();
    void this.screen.setupBuyer();
    inject(ProposedPayment).report();
    void this.screen.loadAddresses();
    void this.screen.loadAcquiringCards();
    if (this.table()) void this.presents.loadForCart();
  }

  protected async calculate(isAgain = false): Promise<void> {
    // A guest who has left the table since the cart was filled has no order type any more.
    const { type } = this.orderType;
    const { firstType } = this.screen;
    if (firstType && (!type || (type.isOrderInShop && !this.table())))
      await this.screen.changeOrderType(firstType).catch(console.warn);
    // Another try is no new look at the time: where the café has closed since the first one, the order still says so.
    void (isAgain ? this.cartStore.orderTime.refresh() : this.cartStore.updateOrderTime());
    await this.cart.remoteCalcCart();
    if (isAgain) this.strayTaps.startUnread(); // the button that orders comes into the place of the tapped one
  }

  protected async placeOrder(): Promise<void> {
    if (this.isPlacing()) return;
    this.isPlacing.set(true);
    try {
      if (!(await this.mobileOrder.isAllowToPay()) || !(await this.checkComment())) return;
      // Who has registered by e-mail has no number to call. A table has no such row: the waiter knows where to go.
      const isCustomerMissing = this.isNameMissing() || !this.userInfo.getPhone();
      if (this.customerRow() && isCustomerMissing) await this.customerRow()?.changeCustomerInfo();
      // The order would go with a payment type that the page does not show, and charge the saved card.
      else if (this.paymentRow()?.isChoiceMissing) await this.paymentRow()?.changePaymentType();
      else if (!(await this.cart.placeOrder(true))) this.screen.lookAgain();
    } finally {
      this.isPlacing.set(false);
    }
  }

  /** The order has gone, and the guest turns back to its page; or another tab of the browser has sent it. */
  private leaveWhenEmpty(): void {
    effect(() => {
      const isOnShow = !this.router.currentNavigation() && this.router.url === '/shop/order';
      if (!isOnShow || this.isPlacing() || this.productsList().length) return;
      untracked(() => void this.nav.shopCartInstead());
    });
  }

  private async checkComment(): Promise<boolean> {
    this.commentWasChecked.set(true);
    if (!this.comment.isMissing) return true;
    await this.alerts.alert('', this.texts.getVariable('showOrderPage.alert.setTableNumber'));
    this.commentBlock()?.focus();
    return false;
  }
}
