import { inject, Injectable, signal } from '@angular/core';
import { firstValueFrom, timer } from 'rxjs';
import { answerOf, ModalCtrlService } from '../../core/modals';
import { ApiService, type BrandRatingRequest, type PageRequest, type Purchase } from '../../core/server';
import { ALL, type FeedbackType, type OrderFeedbackType, typeOf } from './feedback-types';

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
  /** Settles when the last visit is proposed, or when there is none. */
  private visits = Promise.resolve();

  /** Without a wanted purchase the guest mostly rates his last visit, and may send that before the rest is there. */
  async uploadOrderTypes(wanted?: string): Promise<void> {
    const orders: FeedbackType[] = ['delivery', 'takeAway'];
    this.showSpinner.set(!!wanted);
    if (!wanted) this.visits = this.propose(['restaurant'], {});
    await this.visits;
    await this.propose(wanted ? [...orders, 'restaurant'] : orders, ALL, wanted);
    this.showSpinner.set(false);
    this.loading.set(false);
  }

  /** On a slow line a rating may be sent before there is a proposal: it is worth a wait, but not a long one. */
  async hasProposed(): Promise<void> {
    if (!this.salePointSelected()) await Promise.race([this.visits, firstValueFrom(timer(LONGEST_WAIT_MS))]);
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

  /** Proposes the latest purchase of each type, and no more once the wanted one has been found. */
  private async propose(types: FeedbackType[], page: PageRequest, wanted?: string): Promise<void> {
    const load = () => this.api.purchaseList(page);
    const { list } = await load()
      .catch(load) // a lost answer would leave a rating without its order
      .catch((error: unknown) => {
        console.error(error);
        return { list: [] };
      });
    const found = wanted ? list.find(({ id }) => id === wanted) : undefined;
    const foundType = found && (typeOf(found) ?? 'restaurant');
    for (const type of types) {
      const purchase = type === foundType ? found : list.find((other) => typeOf(other) === type);
      if (purchase) this.choose(type, purchase);
      if (type === foundType) return this.currentFeedbackType.set(type);
    }
  }

  private choose(type: FeedbackType, purchase: Purchase): void {
    // on a slow line the guest may have chosen before the list is here
    if (type !== 'restaurant') return this.orderSelected[type].update((chosen) => chosen ?? purchase);
    const { physical_sale_point_id: id, physical_sale_point_name: name } = purchase;
    this.salePointSelected.update((chosen) => chosen ?? { id, name });
  }
}
