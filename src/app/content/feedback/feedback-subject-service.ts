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
  private proposing = Promise.resolve();

  uploadOrderTypes(orderFromPurchase?: string): Promise<void> {
    return (this.proposing = this.proposeEach(orderFromPurchase));
  }

  /** On a slow line a rating may be sent before there is a proposal: it is worth a wait, but not a long one. */
  async hasProposed(): Promise<void> {
    const type = this.currentFeedbackType();
    const chosen = type === 'restaurant' ? this.salePointSelected() : this.orderSelected[type]();
    if (!chosen) await Promise.race([this.proposing, firstValueFrom(timer(LONGEST_WAIT_MS))]);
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

  /** Asks for one kind after another, and no further once the wanted purchase has been found. */
  private async proposeEach(orderFromPurchase?: string): Promise<void> {
    this.showSpinner.set(!!orderFromPurchase);
    for (const type of ['delivery', 'takeAway', 'restaurant'] as const) {
      const purchases = await this.loadPurchases(type, orderFromPurchase);
      const wanted = orderFromPurchase ? purchases.find(({ id }) => id === orderFromPurchase) : undefined;
      const purchase = wanted ?? purchases.at(0);
      if (purchase) this.propose(type, purchase);
      if (wanted) {
        this.currentFeedbackType.set(type);
        break;
      }
    }
    this.showSpinner.set(false);
    this.loading.set(false);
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

  private propose(type: FeedbackType, purchase: Purchase): void {
    // on a slow line the guest may have chosen before the list is here
    if (type !== 'restaurant') return this.orderSelected[type].update((chosen) => chosen ?? purchase);
    const { physical_sale_point_id: id, physical_sale_point_name: name } = purchase;
    this.salePointSelected.update((chosen) => chosen ?? { id, name });
  }
}
