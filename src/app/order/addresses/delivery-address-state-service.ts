import { type DestroyRef, inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ApiService, type DeliveryAddress, type ListReply } from '../../core/server';
import { BaseStateService, CacheId, Latest } from '../../core/start';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { ChooseAddressService } from './choose-address-service';

interface DeliveryAddressState {
  loading: boolean;
  list: DeliveryAddress[];
}

/** The buyer's delivery addresses. Every screen that shows them provides its own. */
@Injectable()
export class DeliveryAddressStateService extends BaseStateService<DeliveryAddressState> {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly choices = inject(ChooseAddressService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly latest = new Latest();

  readonly list$ = this.getComputedProp$('list');
  readonly loading$ = this.getComputedProp$('loading');

  constructor() {
    super({ loading: false, list: [] });
  }

  get list(): DeliveryAddress[] {
    return this.getProp('list');
  }

  /** When the load fails, the buyer is told unless `isQuiet`, and this fails too. */
  fetchDeliveryAddresses(force: boolean, destroyRef: DestroyRef, isQuiet = false): Promise<void> {
    return this.runObservable({
      source$: () => this.loadAddresses(),
      next: ({ list }) => this.updateState('list', list ?? []),
      error: (failure) => void (isQuiet || this.alerts.error(failure)),
      cacheId: CacheId.DELIVERY_ADDRESS,
      isForceCache: force,
      latest: this.latest,
      destroyRef,
    });
  }

  /**
   * If the order's address is not in the list, the buyer has deleted it on another device, and it leaves the order. An
   * address that was chosen during the request stays: the answer may not know it yet.
   */
  private async loadAddresses(): Promise<ListReply<DeliveryAddress>> {
    const remembered = this.choices.getStoragePoint('lastDeliveryAddresses')?.id;
    const chosen = new Set([this.place.deliveryAddressId, remembered]);
    const reply = await this.api.shippingAddressList();
    for (const id of chosen) {
      if (id && !reply.list.some((address) => address.id === id)) this.choices.forgetDeliveryAddress(id);
    }
    return reply;
  }
}
