import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { OrderType } from '../../core/platform';
import { ApiService, type BuyerInfo, type ServerState, StatefullService } from '../../core/server';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { DeliveryAddressStateService } from '../addresses/delivery-address-state-service';
import { AcquiringCardsStateService } from '../cards/acquiring-cards-state-service';
import { ShopCartService } from '../cart/shop-cart-service';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { OrderTypeStateService } from '../params/order-type-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderParamsAndPageService } from './order-params-and-page-service';

/** What a screen with order rows loads and settles when it opens. It lives and ends with the screen. */
@Injectable()
export class OrderScreenSetUp {
  private readonly destroyRef = inject(DestroyRef);
  private readonly addresses = inject(DeliveryAddressStateService);
  private readonly cards = inject(AcquiringCardsStateService);
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly serverState = inject(StatefullService);
  private readonly choices = inject(OrderParamsAndPageService);
  private readonly places = inject(ChooseAddressService);
  private readonly cart = inject(ShopCartService);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);

  private readonly typeChanges = signal(0);
  /** The type that the server keeps while others are on their way to it. */
  private keptType: OrderType | null = null;

  /** The server has yet to learn the type or the place that the screen shows: an order would be of the old one. */
  get isTellingServer(): boolean {
    return this.typeChanges() > 0 || this.serverState.isTelling('address_id');
  }

  /** A failure has been shown, and leaves the list as it was. */
  async loadAddresses(): Promise<void> {
    await this.addresses.fetchDeliveryAddresses(false, this.destroyRef).catch(console.warn);
  }

  /** A failure has been shown; the order goes on without saved cards. */
  async loadAcquiringCards(force = false): Promise<void> {
    await this.cards.fetchCards(force, this.destroyRef).catch(console.warn);
  }

  async setupBuyer(): Promise<void> {
    try {
      this.setUnfilledVariables(await this.api.buyerInfo());
    } catch (error) {
      await this.alerts.error(error);
    }
  }

  /** What the buyer has typed for this order stays. */
  setUnfilledVariables({ name, surname, phone }: BuyerInfo): void {
    if (!this.userInfo.getName()) this.userInfo.setName(name);
    if (!this.userInfo.getSurname()) this.userInfo.setSurname(surname);
    if (!this.userInfo.getPhone()) this.userInfo.setPhone(phone);
  }

  /** Whether a payment type had to be chosen. */
  setupPaymentType(): boolean {
    const enabled = this.shop.payment_types;
    if (!Object.keys(enabled).length || enabled[this.cartState.paymentType]) return false;
    this.choices.autoSetPaymentType();
    return true;
  }

  setupCard(): void {
    if (!this.cartState.acquiringCardChanged) this.choices.autoSetCard(this.cards);
  }

  /** Without a type yet, takes the first one on offer. One that never reached the server is told again. */
  setupOrderType(): Promise<void> {
    return this.changingType(async () => {
      const { type } = this.orderType;
      const [first] = this.cartStore.correctOrderTypes;
      if (!type && first) await this.setType(first);
      const hasMissed = !!type && (await this.serverState.hasMissed('type'));
      if (hasMissed && type === this.orderType.type) await this.setType(type);
    });
  }

  /** Applies the type with the place that was last chosen for it. False when a delivery has none. */
  changeOrderType(type: OrderType): Promise<boolean> {
    return this.changingType(() => this.setTypeAndPlace(type));
  }

  private async changingType<Result>(change: () => Promise<Result>): Promise<Result> {
    if (!this.typeChanges()) this.keptType = this.orderType.type;
    this.typeChanges.update((count) => count + 1);
    try {
      return await change();
    } finally {
      this.typeChanges.update((count) => count - 1);
    }
  }

  private async setTypeAndPlace(type: OrderType): Promise<boolean> {
    this.choices.clearComments(type.code);
    await this.setType(type);
    if (type !== this.orderType.type) return true; // the buyer has chosen another one meanwhile
    let hasPlace = true;
    if (type.isDelivery) hasPlace = await this.places.setDeliveryAddress();
    else await this.places.setSalePoint();
    void this.cart.remoteCalcCart();
    return hasPlace;
  }

  /**
   * The server places an order with the type that it keeps. So when it cannot be told, the screen goes back to that one.
   */
  private async setType(type: OrderType): Promise<void> {
    this.orderType.setType(type);
    try {
      await this.serverState.set({ type: type.value as ServerState['type'] });
      this.keptType = type;
    } catch (error) {
      if (this.keptType && this.orderType.type === type) this.orderType.setType(this.keptType);
      throw error;
    }
  }
}

/** For the `providers` of a screen that shows order rows. */
export const ORDER_SCREEN_PROVIDERS = [
  DeliveryAddressStateService,
  AcquiringCardsStateService,
  OrderScreenSetUp,
];
