import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, timer } from 'rxjs';
import { answerOf, ModalCtrlService } from '../../core/modals';
import { ApiService, type BrandRatingRequest, type Purchase } from '../../core/server';
import type { FeedbackType, OrderFeedbackType } from './feedback-types';
import { ALL, loadOrders } from './load-orders';

const LONGEST_WAIT_MS = 5000;

/** What one rating is about: a sale point, or an order. At first the latest of each kind is chosen. */
@Injectable()
export class FeedbackSubjectService {
  private readonly api = inject(ApiService);
  private readonly modals = inject(ModalCtrlService);

  readonly currentFeedbackType = signal<FeedbackType>('restaurant');
  readonly salePointSelected = signal<{ id?: string; name?: string } | null>(null);
  readonly orderSelected = {
    delivery: signal<Purchase | null>(null),
    takeAway: signal<Purchase | null>(null),
  };
  readonly loading = signal(true);
  /** The purchase that the guest came to rate has not been found yet. */
  readonly showSpinner = signal(false);
  /** By kind: settles when there is a proposal, or none to expect. */
  private readonly proposals = new Map<FeedbackType, Promise<boolean>>();

  /**
   * Asks for one kind after another, and no further once the wanted purchase has been found. Without one the guest mostly
   * rates his last visit, and may send that before the rest is there.
   */
  async uploadOrderTypes(wanted?: string): Promise<void> {
    const orders = ['delivery', 'takeAway'] as const;
    const types: FeedbackType[] = wanted ? [...orders, 'restaurant'] : ['restaurant', ...orders];
    this.showSpinner.set(!!wanted);
    let hasFound = Promise.resolve(false);
    for (const type of types) {
      hasFound = hasFound.then((isDone) => isDone || this.propose(type, wanted));
      this.proposals.set(type, hasFound);
    }
    await hasFound;
    this.showSpinner.set(false);
    this.loading.set(false);
  }

  /** On a slow line a rating may be sent before there is a proposal: it is worth a wait, but not a long one. */
  async hasProposed(): Promise<void> {
    const type = this.currentFeedbackType();
    const chosen = type === 'restaurant' ? this.salePointSelected() : this.orderSelected[type]();
    if (!chosen) await Promise.race([this.proposals.get(type), firstValueFrom(timer(LONGEST_WAIT_MS))]);
  }

  async selectAddress(): Promise<void> {
    const inputs = { currentSalePointId: this.salePointSelected()?.id ?? null };
    const point = answerOf(
      await this.modals.openModal('SalePointListModal', { cssClass: 'auto-height' }, inputs),
    );
    if (point) this.salePointSelected.set(point);
  }

  async selectOrder(type: OrderFeedbackType): Promise<void> {
    const inputs = { isDelivery: type === 'delivery' };
    const order = answerOf(
      await this.modals.openModal('OrderListModal', { cssClass: 'auto-height' }, inputs),
    );
    if (order) this.orderSelected[type].set(order);
  }

  /** The fields of the request. Rating an order gives up the choice of a sale point. */
  takeForSending(): Pick<BrandRatingRequest, 'type' | 'salePointId' | 'orderId'> {
    const type = this.currentFeedbackType();
    if (type === 'restaurant')
      return { type, salePointId: this.salePointSelected()?.id ?? null, orderId: null };
    this.salePointSelected.set(null);
    return { type, salePointId: null, orderId: this.orderSelected[type]()?.id ?? null };
  }

  /** Whether the wanted purchase is of this kind. */
  private async propose(type: FeedbackType, wanted?: string): Promise<boolean> {
    const purchases = await this.loadPurchases(type, wanted);
    const found = wanted ? purchases.find(({ id }) => id === wanted) : undefined;
    const purchase = found ?? purchases.at(0);
    if (purchase) this.choose(type, purchase);
    if (found) this.currentFeedbackType.set(type);
    return !!found;
  }

  /** A wanted purchase that is neither delivery nor takeaway counts as a visit, also an old one or an order at a table. */
  private async loadPurchases(type: FeedbackType, wanted?: string): Promise<Purchase[]> {
    try {
      if (type !== 'restaurant') return await loadOrders(this.api, type === 'delivery');
      const { list } = await this.api.purchaseList(wanted ? ALL : {});
      return list.filter(({ id, order_type }) => id === wanted || (order_type ?? null) === null);
    } catch (error) {
      console.error(error);
      return [];
    }
  }

  private choose(type: FeedbackType, purchase: Purchase): void {
    // on a slow line the guest may have chosen before the list is here
    if (type !== 'restaurant') return this.orderSelected[type].update((chosen) => chosen ?? purchase);
    const { physical_sale_point_id: id, physical_sale_point_name: name } = purchase;
    this.salePointSelected.update((chosen) => chosen ?? { id, name });
  }
}
