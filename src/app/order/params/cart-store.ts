import { computed, inject, Injectable } from '@angular/core';
import type { CartParams, NewCardPayment } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { OrderType, OrderTypeValue } from '../../core/platform';
import { OrderStateService, Store } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { offeredOrderTypes } from '../settings/offered-order-types';
import type { Brand, DeliveryPaymentGroup, OrderTypeKey } from '../settings/shop-settings';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTelling } from '../telling/order-telling';
import type { OrderTimeChoice } from '../times/order-time';
import { OrderTimeService } from '../times/order-time-service';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { CartStateService } from './cart-state-service';
import { OrderCartStateService } from './order-cart-state-service';
import { OrderCommentStateService } from './order-comment-state-service';
import { OrderDateTimeStateService } from './order-date-time-state-service';
import { OrderParamsPaymentsStateService } from './order-params-payments-state-service';
import { NO_CUTLERY, NOBODY, OrderParamsUserInfoStateService } from './order-params-user-info-state-service';
import { PaymentTypeCode } from './payment-type-code';
import { RefusedTime } from './refused-time';

/** The payment types as groups of sale points name them, and as a guest reads them where the café has named none. */
const PAYMENT_CONDITIONS = [
  [PaymentTypeCode.CASH, 'cash', 'Наличными'],
  [PaymentTypeCode.CARD_ONLINE, 'card_online', 'Картой онлайн'],
  [PaymentTypeCode.CARD_COURIER, 'card_offline', 'Картой при получении'],
] as const;

type PaymentNames = Partial<Record<PaymentTypeCode, string>>;

/** These parameters belong to one order only. The next one begins with these values. */
const FRESH = {
  timeWish: null,
  acquiringCardId: null,
  promocode: '',
  writeOffBonus: 0,
  changeFrom: 0,
  comment: '',
  persons: 1,
  cutlery: NO_CUTLERY,
};

/** For a guest who wants to order where no order type is on offer. */
export const ONLY_IN_CAFE = 'Заказы принимаем только в кафе.';

/** Gathers, clears and checks the order parameters as a whole. It keeps nothing itself. */
@Injectable({ providedIn: 'root' })
export class CartStore {
  readonly orderTime = inject(OrderTimeService);
  private readonly states = inject(Store);
  private readonly telling = inject(OrderTelling);
  private readonly org = inject(OrgService);
  private readonly texts = inject(VariablesStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly cartState = inject(CartStateService);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly comment = inject(OrderCommentStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly payments = inject(OrderParamsPaymentsStateService);
  private readonly refusedTime = inject(RefusedTime);

  private readonly params = computed<CartParams>(() => ({
    orderType: this.orderType.type,
    orderSalePoint: this.place.orderSalePoint,
    deliveryAddressId: this.place.deliveryAddressId,
    showCaseId: this.cartState.showCaseIdFromBtn,
    timeWish: this.dateTime.wish,
    buyer: this.userInfo.buyer,
    name: this.userInfo.getName(),
    surname: this.userInfo.getSurname(),
    middleName: this.userInfo.getMiddleName(),
    phone: this.userInfo.getPhone(),
    comment: this.comment.comment,
    requiredComment: this.comment.requiredComment,
    changeFrom: this.cartState.changeFrom,
    writeOffBonus: this.cartState.writeOffBonus,
    promocode: this.cartState.promocode,
    persons: this.userInfo.getPersons(),
    cutlery: this.userInfo.getCutlery(),
    paymentType: this.cartState.paymentType,
    lastPaymentTypes: this.payments.lastPaymentTypes,
    acquiringCardId: this.cartState.acquiringCardChanged ? (this.cartState.acquiringCardId ?? '') : null,
    brandId: this.place.brandId,
    cityId: this.place.cityId,
  }));

  // ── The parameters as a whole ──

  /** The same record until a parameter changes. */
  get cartParams(): CartParams {
    return this.params();
  }

  /** Changes whenever a parameter does. */
  get hashCartParams(): string {
    return JSON.stringify(this.cartParams);
  }

  /** Clears the parameters. With `keepsPlace` the order type, the sale point and the delivery address stay. */
  clear(keepsPlace = false): void {
    this.states.batch(() => {
      if (!keepsPlace) this.clearTypeAndPlace();
      this.place.setBrandId(null);
      this.clearSpent();
      this.cartState.setCalcedCart({});
      this.orderCart.clearPromoPurchases();
      this.orderCart.setCart({ products: {}, count: 0, sum: 0 });
    });
    void this.updateOrderTime();
  }

  /**
   * The parameters after an order that had `sent`. Those that the guest has changed since are for the next one. So are
   * time and card if `hasMore`: the order page shows them for what is left in the cart. Whoever has ordered for somebody
   * else orders for themselves again.
   */
  paramsAfter(sent: Partial<CartParams> = this.cartParams, hasMore = false): CartParams {
    const now = this.cartParams;
    const { timeWish, acquiringCardId } = now;
    const isSpent = (key: keyof CartParams) => JSON.stringify(now[key]) === JSON.stringify(sent[key]);
    const spent = Object.entries(FRESH).filter(([key]) => isSpent(key as keyof CartParams));
    const others = hasMore
      ? { timeWish, acquiringCardId }
      : this.userInfo.isForOther && isSpent('phone') && NOBODY;
    return { ...now, ...Object.fromEntries(spent), ...others };
  }

  /** Clears what belongs to one order only, as `paramsAfter` tells. */
  clearSpent(sent?: Partial<CartParams>, hasMore = false): void {
    const left = this.paramsAfter(sent, hasMore);
    this.states.batch(() => {
      if (!left.timeWish) this.dateTime.setWish(null);
      if (left.acquiringCardId === null) {
        this.cartState.setAcquiringCardId(null);
        this.cartState.setAcquiringCardChanged(false); // else the next order would not propose a saved card
      }
      // These two are for another card, which is the empty choice.
      if (!hasMore && left.acquiringCardId !== '') {
        this.cartState.setNewCardPaymentIsBind(true);
        this.cartState.setNewCardPaymentIsActive(false); // else the next order would save its card without a question
      }
      this.cartState.setChangeFrom(left.changeFrom);
      this.cartState.setWriteOffBonus(left.writeOffBonus);
      this.cartState.setPromocode(left.promocode);
      this.userInfo.setCustomer(left);
      this.userInfo.setPersons(left.persons);
      this.userInfo.setCutlery(left.cutlery);
      if (!left.comment) this.comment.reset();
    });
  }

  /** Forgets the order type, the sale point and the delivery address. */
  clearTypeAndPlace(): void {
    this.orderType.clearType();
    this.place.clearState();
    this.place.setDeliveryAddressId(null);
    this.dateTime.setDeliverySalePointOrderTime(null);
  }

  // ── Order time ──

  /**
   * Brings the order time up to date. False when the time that the guest has chosen cannot be had any more: the order
   * then takes the nearest time, and the guest is told. Only when the server's first delivery windows come, a choice
   * from an earlier run of the app may go without a word, unless the guest is ordering now (`isOrdered`).
   *
   * An order for as soon as possible always takes the nearest time. If the place has closed since the guest opened the
   * page, this is false once, so that they read the new time before they order.
   */
  async updateOrderTime(isOrdered = false): Promise<boolean> {
    const isTold = isOrdered || this.orderTime.areWindowsKnown;
    await this.orderTime.refresh();
    const { wish } = this.dateTime;
    const canHave = !wish || this.orderTime.canHave(wish);
    if (!canHave) {
      this.dateTime.setWish(null);
      if (isTold) void this.refusedTime.tell();
    }
    // While an order is being placed, only the placing itself may tell the guest about a change of hours.
    const hasClosed = (isOrdered || !this.cartState.loadingOrder) && this.dateTime.noteSeen();
    this.dateTime.tellServer();
    if (!canHave || !isOrdered || !hasClosed || this.shop.hide_mobile_app_delivery_time) return canHave;
    void this.refusedTime.tellNextOpening();
    return false;
  }

  /** The hours are known, but there is no time for which the guest can order. */
  get isTimeMissing(): boolean {
    const isAsked = this.orderTime.hasDeliveryTime && !this.shop.hide_mobile_app_delivery_time;
    return isAsked && !this.dateTime.date;
  }

  /** Keeps the time that the buyer has chosen. False when it cannot be had; the order then keeps its own. */
  checkAndChangeOrderTime({ date, isNearestTime, intervalPeriod }: OrderTimeChoice): boolean {
    const isNearest = isNearestTime || this.orderTime.getNearestTimeValue(date);
    const canKeep = !isNearest && this.orderTime.checkDateOnCorrect(date);
    if (!isNearest && !canKeep) return false;
    this.dateTime.setWish(canKeep ? { date, intervalPeriod } : null);
    this.noteChosen('timeWish');
    this.dateTime.noteSeen();
    this.dateTime.tellServer();
    return true;
  }

  // ── Order types and payment types on offer ──

  /** Without one the dishes can only be read. */
  get correctOrderTypes(): OrderType[] {
    if (!this.shop.is_individual_delivery_payment) return this.shop.orderTypes;
    const isOffered = (key: OrderTypeKey) => this.groups.some((group) => group[key]);
    const keys = Object.values(OrderTypeValue);
    const offers = Object.fromEntries(keys.map((key) => [key, isOffered(key)]));
    const isAtTable = this.orderState.getIsMobileOrderActive();
    return offeredOrderTypes(offers, isAtTable, (key) => this.texts.getVariable(key));
  }

  /** For the brand dantry the showcase has the order type. */
  get takesOrders(): boolean {
    return this.org.isDantry || this.correctOrderTypes.length > 0;
  }

  /** Whether dishes can be put into the cart. */
  get isForSale(): boolean {
    return !this.shop.hide_mobile_app_cart && this.takesOrders;
  }

  setOrderType(type: OrderType): void {
    this.orderType.setType(type);
  }

  /** Names by code, in ascending order of the codes. */
  get correctPaymentTypes(): PaymentNames {
    if (!this.orderType.type) return {};
    return this.shop.is_individual_delivery_payment
      ? this.getTypesByIndividualDeliveryPayment()
      : this.getTypesByStandardDeliveryPayment();
  }

  get correctPaymentTypesCount(): number {
    return Object.keys(this.correctPaymentTypes).length;
  }

  getTypesByStandardDeliveryPayment(): PaymentNames {
    return this.namePaymentTypes((code) => !!this.shop.payment_types[code]);
  }

  /**
   * The payment types that the order's sale point allows for the order type. Where nobody says which one brings a
   * delivery, those that any of them takes.
   */
  getTypesByIndividualDeliveryPayment(): PaymentNames {
    const salePointId = this.addressPointId;
    const { currentType, isDelivery } = this.orderType;
    const serving =
      isDelivery && !this.shop.is_salepoint_autodetecting
        ? this.groups.filter(({ delivery }) => delivery)
        : this.groups.filter((group) => hasSalePoint(group, salePointId)).slice(0, 1);
    const conditions = serving.map(
      ({ condition }) => (currentType && condition?.[OrderTypeValue[currentType]]) || {},
    );
    return this.namePaymentTypes((_code, flag) => conditions.some((condition) => condition[flag]));
  }

  isDeliveryActualSalePoint(salePointId?: string | null): boolean {
    if (!this.shop.is_individual_delivery_payment) return true;
    return this.groups.some((group) => group.delivery && hasSalePoint(group, salePointId));
  }

  /**
   * The only one on offer. Of several, what the guest has last chosen for this order type, else for another one; even
   * when it is not offered any more: the screen then asks for another. Before any choice it is the second one on offer.
   */
  get paymentType(): string {
    const [first = '', second = ''] = Object.keys(this.correctPaymentTypes);
    if (first && !second) return first;
    const lastUsed = this.payments.getLastUsedPaymentType(this.orderType.type?.code);
    return lastUsed || this.cartState.paymentType || second;
  }

  get isCashPayment(): boolean {
    return this.paymentType === PaymentTypeCode.CASH;
  }

  get isCardPayment(): boolean {
    return this.paymentType === PaymentTypeCode.CARD_ONLINE;
  }

  get isCourierCardPayment(): boolean {
    return this.paymentType === PaymentTypeCode.CARD_COURIER;
  }

  /** After this call no card is proposed any more. */
  setAcquiringCardId(id: string | null): void {
    this.cartState.setAcquiringCardId(id);
    this.cartState.setAcquiringCardChanged(true);
    this.noteChosen('acquiringCardId');
  }

  /** Chosen anew, it is for the next order, even if the last one had the same. */
  private noteChosen(key: 'timeWish' | 'acquiringCardId'): void {
    const { cart } = this.orderCart;
    if (cart?.orderedParams)
      this.orderCart.setCart({ ...cart, orderedParams: { ...cart.orderedParams, [key]: undefined } });
  }

  getIsNewCardInfo(): NewCardPayment {
    return this.cartState.newCardPayment;
  }

  changeBindValueForNewCard(): void {
    this.cartState.setNewCardPaymentIsBind(!this.cartState.newCardPayment.isBind);
  }

  setActiveValueForNewCard(isActive: boolean): void {
    this.cartState.setNewCardPaymentIsActive(isActive);
  }

  // ── Where the order goes ──

  /**
   * The sale point that serves the order; at a table it is that of the table. Null as long as the order has no place.
   */
  get addressPointId(): string | null {
    if (this.isAddressEmpty) return null;
    const { deliverySalePointId, orderSalePoint } = this.place;
    if (this.orderType.isDelivery) return deliverySalePointId || null;
    const tablePoint = this.orderType.isInInstitution ? this.orderState.getPhysicalSalePoint() : null;
    return (tablePoint ?? orderSalePoint)?.id || null;
  }

  get isAddressEmpty(): boolean {
    const { type } = this.orderType;
    if (!type) return true;
    if (type.isDelivery) return !this.place.deliveryAddressId;
    return type.needSalePoint && !this.place.orderSalePoint?.id;
  }

  /** The type, the place or the time is missing. Delivery windows that were lost are asked for on the order page. */
  get isImportantParamsEmpty(): boolean {
    return this.isAddressEmpty || (this.isTimeMissing && this.orderTime.areWindowsKnown);
  }

  /** Null does not take the brand off a filled cart, unless `force` is set. */
  setBrandId(id: string | null, force = false): void {
    if (!id && this.orderCart.sum && !force) return;
    this.place.setBrandId(id);
    this.forgetOtherShowCase();
  }

  /** Forgets the tapped showcase if it belongs to another brand. It would bring that brand back, with its cafés. */
  forgetOtherShowCase(): void {
    const { brandId } = this.place;
    const tappedBrand = this.shop.getBrandIdByShowCaseId(this.cartState.showCaseIdFromBtn);
    if (tappedBrand && tappedBrand !== brandId) this.cartState.setShowCaseIdFromBtn('');
  }

  async setCityId(id: string | null): Promise<void> {
    this.place.setCityId(id);
    await this.telling.settle();
  }

  clearCityId(): Promise<void> {
    return this.setCityId(null);
  }

  get cityName(): string | null {
    return this.shop.getCityName(this.place.cityId);
  }

  /** The showcase whose menu the guest sees, and by which the server prices the order. */
  get showCaseId(): string | null {
    return this.telling.showCaseId;
  }

  get brands(): Brand[] {
    return this.shop.getBrandListByCity(this.place.cityId);
  }

  private get groups(): DeliveryPaymentGroup[] {
    return this.shop.delivery_payment_groups ?? [];
  }

  private namePaymentTypes(
    isAllowed: (code: PaymentTypeCode, condition: (typeof PAYMENT_CONDITIONS)[number][1]) => boolean,
  ): PaymentNames {
    const tree = this.shop.order_and_payment_types_tree ?? {};
    const allowed = PAYMENT_CONDITIONS.filter(([code, condition]) => isAllowed(code, condition));
    const nameFrom = (ofType: (typeof tree)[string] | undefined) =>
      allowed
        .map(([code]) => [code, ofType?.payment_types_data?.[code]?.name ?? ''])
        .filter(([, name]) => name); // nobody can choose what has no name
    const own = nameFrom(tree[this.orderType.type?.code ?? '']);
    // Where the café has named none for this order type, the names of its other types serve.
    const names = own.length ? own : Object.values(tree).flatMap(nameFrom);
    return Object.fromEntries(names.length ? names : allowed.map(([code, , name]) => [code, name]));
  }
}

function hasSalePoint({ sale_point_ids }: DeliveryPaymentGroup, id?: string | null): boolean {
  return !!id && !!sale_point_ids?.includes(id);
}
