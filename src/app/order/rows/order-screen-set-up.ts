import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { OrgService } from '../../core/organisation';
import type { OrderType } from '../../core/platform';
import { ApiService } from '../../core/server';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { DeliveryAddressStateService } from '../addresses/delivery-address-state-service';
import { AcquiringCardsStateService } from '../cards/acquiring-cards-state-service';
import { CartStore } from '../params/cart-store';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { OrderTelling } from '../telling/order-telling';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { OrderParamsAndPageService } from './order-params-and-page-service';

/**
 * Loads what a screen with order rows needs when it opens: the buyer, their addresses and their cards. Each screen has
 * its own.
 */
@Injectable()
export class OrderScreenSetUp {
  private readonly destroyRef = inject(DestroyRef);
  private readonly addresses = inject(DeliveryAddressStateService);
  private readonly cards = inject(AcquiringCardsStateService);
  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly org = inject(OrgService);
  private readonly choices = inject(OrderParamsAndPageService);
  private readonly places = inject(ChooseAddressService);
  private readonly cartStore = inject(CartStore);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly userInfo = inject(OrderParamsUserInfoStateService);
  private readonly telling = inject(OrderTelling);

  private readonly typeChanges = signal(0);
  /** False until the saved cards have come or could not be loaded: nobody knows yet which card pays. */
  readonly areCardsKnown = signal(false);

  /** The order type or the place is changing, so the sum on the screen is an old one. */
  get isChanging(): boolean {
    return this.typeChanges() > 0 || this.telling.isBusy;
  }

  /** Never fails: the guest is told, and the list stays as it was. */
  async loadAddresses(): Promise<void> {
    await this.addresses.fetchDeliveryAddresses(false, this.destroyRef).catch(console.warn);
  }

  /** Never fails: the guest is told, and the order goes on without saved cards. */
  async loadAcquiringCards(force = false): Promise<void> {
    await this.cards.fetchCards(force, this.destroyRef).catch(console.warn);
    this.areCardsKnown.set(true);
  }

  /** For an order that was not placed: its card or address may have been deleted on another phone. */
  lookAgain(): void {
    const { addresses, cards, destroyRef } = this;
    if (this.cartStore.isCardPayment) cards.fetchCards(true, destroyRef, true).catch(console.warn);
    if (this.orderType.isDelivery)
      addresses.fetchDeliveryAddresses(true, destroyRef, true).catch(console.warn);
  }

  async setupBuyer(): Promise<void> {
    try {
      this.userInfo.setUnfilledVariables(await this.api.buyerInfo());
    } catch (error) {
      await this.alerts.error(error);
    }
  }

  /** The first type on offer. The brand dantry delivers nothing. */
  get firstType(): OrderType | undefined {
    return this.cartStore.correctOrderTypes.find((type) => !this.org.isDantry || !type.isDelivery);
  }

  setupOrderType(): void {
    const { firstType } = this;
    if (this.orderType.type || !firstType) return;
    this.orderType.setType(firstType);
    if (firstType.needSalePoint) this.places.setSalePoint().catch(console.warn);
  }

  /**
   * Sets the order type with the place that was last chosen for it. When the server can't be told, this fails; the new
   * type stays, and no order is placed before the server knows it.
   */
  async changeOrderType(type: OrderType): Promise<void> {
    this.typeChanges.update((count) => count + 1);
    this.choices.clearComments(type.code);
    this.orderType.setType(type);
    try {
      await this.telling.settle();
      if (type !== this.orderType.type) return; // the buyer has chosen another one meanwhile
      await (type.isDelivery ? this.places.setDeliveryAddress() : this.places.setSalePoint());
    } finally {
      this.typeChanges.update((count) => count - 1);
    }
  }
}

/** For the `providers` of a screen that shows order rows. */
export const ORDER_SCREEN_PROVIDERS = [
  DeliveryAddressStateService,
  AcquiringCardsStateService,
  OrderScreenSetUp,
];
