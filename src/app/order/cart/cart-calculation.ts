import { computed, effect, inject, Injectable, Injector, signal, untracked } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { MenuTerms } from '../../core/menus';
import { OrderUnderWay } from '../../core/network';
import type { CartProductRecord } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { LibraryFunctionService } from '../../core/product';
import { ApiService, type CalcedCart, type CartRequestItem } from '../../core/server';
import { Store } from '../../core/store';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { CartStateService } from '../params/cart-state-service';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { OrderRequestParams } from '../params/order-request-params';
import { PresentService } from '../presents/present-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTelling } from '../telling/order-telling';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { type CartItem, type CartProducts, SERVICE_ITEM } from './cart';
import { itemsOfReply } from './cart-reply';
import { cartRows, requestItems, requestItemsOfRows } from './cart-request';
import { LocalCart } from './local-cart';
import { unitsOf } from './ordered-lines';

/** The server does not mark an error of the promo code: only the words tell. */
const refusalOfPromoCode = ({ errorMessages }: CalcedCart): string | undefined =>
  errorMessages?.find((message) => message.toLowerCase().includes('промокод'));

/** The order parameters on which the sums of a cart depend. */
export interface OrderParams {
  order_time?: string | null;
  physical_sale_point_id: string | null;
}

interface Question {
  /** For what it was sent; missing until then. */
  terms?: string;
  askAgain(): Promise<void>;
}

/** Has the server price the cart, with discounts, bonuses, promotions and charges. */
@Injectable({ providedIn: 'root' })
export class CartCalculation {
  private readonly injector = inject(Injector);
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly states = inject(Store);
  private readonly shop = inject(ShopSettingsStore);
  private readonly org = inject(OrgService);
  private readonly cart = inject(LocalCart);
  private readonly cartState = inject(CartStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly places = inject(ChooseAddressService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly requestParams = inject(OrderRequestParams);
  private readonly presents = inject(PresentService);
  private readonly telling = inject(OrderTelling);
  private readonly menuTerms = inject(MenuTerms);
  private readonly underWay = inject(OrderUnderWay);
  /** The sums hold for these only, as a menu does, and for the kitchen that serves the order. */
  private readonly terms = computed(
    () => `${this.menuTerms.chosen} ${this.requestParams.physical_sale_point_id}`,
  );
  /** The last question: no answer to an earlier one counts. */
  private question: Question = { askAgain: () => this.remoteCalcCart() };
  /** Why the last question has no answer. */
  readonly failure = signal<unknown>(undefined);

  /** From now on a filled cart is priced anew whenever the order gets another type, place, brand or time. */
  follow(): void {
    this.question.terms ??= untracked(this.terms);
    effect(
      () => {
        const terms = this.terms();
        const { terms: priced = terms, askAgain } = this.question;
        if (terms !== priced && untracked(() => this.orderCart.count)) untracked(() => void askAgain());
      },
      { injector: this.injector },
    );
  }

  /**
   * Has the server price the cart of a logged-in buyer, and takes over its lines. Never fails: without an answer the
   * lines stay as they are. With `fromRows` the rows of the cart page are sent.
   */
  async remoteCalcCart(fromRows = false, onCalculated?: () => void): Promise<void> {
    if (!this.auth.isLogged()) return;
    const question: Question = { askAgain: () => this.remoteCalcCart(fromRows, onCalculated) };
    const isLatest = () => question === this.question;
    this.question = question;
    this.failure.set(undefined);
    this.cartState.setLoading(true);
    await new Promise((resolve) => setTimeout(resolve)); // the screen shows the tap before the request is built
    try {
      // The server uses the order type and the place that it was last told. They may change while it is told.
      for (let told = ''; told !== this.terms() && isLatest();) {
        told = this.terms();
        await this.telling.settle();
        await this.places.waitForDelivery();
      }
      if (!isLatest()) return;
      question.terms = this.terms();
      const items = fromRows
        ? this.prepareItemsForCart(true)
        : this.spawnRequestItems(this.orderCart.products);
      const reply = await this.api.shopCalcCart({
        delivery_type: null,
        delivery_address_id: null,
        items,
        writeOffType: this.getWriteOffType(),
        writeOffBonus: this.cartState.writeOffBonus,
        promocodeText: this.cartState.promocode,
        delivery_date: this.getDeliveryDate(),
        is_nearest_delivery_time: this.dateTime.isNearestTime,
        brand_id: this.place.brandId,
        ...this.getOrderParams(),
      });
      if (!isLatest()) return;
      const refusal = this.cartState.promocode && refusalOfPromoCode(reply);
      if (refusal) {
        this.cartState.refusePromocode(refusal);
        // once more without the code, with which no order can be placed
        return await this.remoteCalcCart(fromRows, onCalculated);
      }
      // The cart was emptied during the request: its lines must not come back.
      if (items.length && !Object.keys(this.orderCart.products).length)
        return this.cartState.setLoading(false);
      this.tellOfMissing(reply);
      this.applyCalculation(reply);
    } catch (error) {
      if (!isLatest()) return;
      console.warn(error);
      question.terms = this.terms();
      this.failure.set(error);
      this.states.batch(() => {
        this.cartState.setCalcedCart({});
        this.cartState.setLoading(false);
      });
      return;
    }
    onCalculated?.();
  }

  /** For a guest who looks again at a cart that they have left. If this fails, the sum stays as it was. */
  async priceAgain(): Promise<void> {
    if (!this.orderCart.count || this.underWay.isOn()) return;
    const { calcedCart } = this.cartState;
    const answer = this.question.askAgain();
    const { question } = this;
    await answer;
    if (question === this.question && this.failure()) this.cartState.setCalcedCart(calcedCart);
  }

  /** Ends when the sum on show is that of the order as it is now. Fails when the server does not tell it. */
  async settle(): Promise<void> {
    do await this.remoteCalcCart();
    while (this.cartState.loading && this.auth.isLogged()); // something has changed meanwhile
    if (this.failure()) throw this.failure();
  }

  /** Takes one step out and has the cart priced. */
  removeItem(product: CartProductRecord): void {
    this.cart.remove({ product });
    void this.remoteCalcCart();
  }

  /** The server answers with what it sells. The rest leaves the cart. */
  private tellOfMissing({ items }: CalcedCart): void {
    if (!items) return;
    const { products } = this.orderCart;
    const missing = Object.keys(unitsOf(products)).filter(
      (id) => !items.some(({ product }) => product?.id === id),
    );
    const names = missing.map((id) => products[id]?.product.name);
    if (names.length)
      void this.alerts.alert('', `В меню больше нет: ${names.join(', ')}. Убрали из корзины.`);
  }

  /** All of it is one change, so that nobody sees a half-filled cart. */
  private applyCalculation(reply: CalcedCart): void {
    this.states.batch(() => {
      this.cartState.setCalcedCart(reply);
      this.cartState.setLoading(false);
      this.userInfo.setUnfilledVariables({ name: reply.buyer_name, phone: reply.buyer_phone });
      const priced = reply.items;
      if (!priced) return; // a reply without `items` leaves the lines as they are
      this.cart.replaceLines((previous) => {
        const items = itemsOfReply(priced, previous);
        this.presents.matchCalculatedCart(items);
        return items;
      }, reply.paymentAmount ?? reply.purchaseAmount);
    });
  }

  // ── What the requests carry ──

  /** The rows of the cart page, or the request items for them. */
  prepareItemsForCart(asRequestItems?: false): CartItem[];
  prepareItemsForCart(asRequestItems: true): CartRequestItem[];
  prepareItemsForCart(asRequestItems = false): CartItem[] | CartRequestItem[] {
    const rows = cartRows(this.withoutHiddenPromotions(this.orderCart.products));
    return asRequestItems ? requestItemsOfRows(rows) : rows;
  }

  /** A cart with nothing but charges is emptied. */
  spawnRequestItems(products: CartProducts): CartRequestItem[] {
    const lines = Object.values(products);
    if (lines.every(({ product }) => product.type === SERVICE_ITEM)) {
      if (lines.length) this.cart.clearProducts();
      return [];
    }
    return requestItems(this.withoutHiddenPromotions(products));
  }

  /**
   * The order's sale point and time; with `onlySalePoint` no time. Not to be confused with
   * `OrderService.getOrderParams`.
   */
  getOrderParams(onlySalePoint = false): OrderParams {
    const { order_time, physical_sale_point_id } = this.requestParams;
    return onlySalePoint ? { physical_sale_point_id } : { order_time, physical_sale_point_id };
  }

  /**
   * The time in UTC; with `isFull` also milliseconds and zone. Where the guest picks only a day, it is the day in the
   * device's time.
   */
  getDeliveryDate(isFull = false): string | null {
    if (this.shop.hide_mobile_app_delivery_time) return null;
    const { date } = this.dateTime;
    if (!date) return null;
    if (this.org.isDantry) return this.functions.convertBirthDate(date);
    const text = date.toISOString();
    return isFull ? text : text.slice(0, 'YYYY-MM-DDTHH:MM:SS'.length);
  }

  getWriteOffType(): 'fix' | 'max' {
    return this.shop.allow_change_write_off_bonus_amount ? 'fix' : 'max';
  }

  /** Leaves out promotional products when there is no promo code, and notes in the store which ones the cart has. */
  private withoutHiddenPromotions(products: CartProducts): CartProducts {
    // A `computed` or `effect` may ask for the rows. It must not follow what is written here.
    untracked(() => {
      for (const { product } of Object.values(products)) {
        if (product.is_promotional) this.orderCart.addPromoPurchases(product.id);
        else if (this.orderCart.hasPromoPurchases(product.id))
          this.orderCart.deletePromoPurchases(product.id);
      }
    });
    if (this.cartState.promocode) return products;
    return Object.fromEntries(Object.entries(products).filter(([, { product }]) => !product.is_promotional));
  }
}
