import { type DestroyRef, inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ApiService, type DeliveryAddress } from '../../core/server';
import { BaseStateService, CacheId } from '../../core/start';

interface DeliveryAddressState {
  loading: boolean;
  list: DeliveryAddress[];
}

/** The buyer's delivery addresses. Every screen that shows them provides its own. */
@Injectable()
export class DeliveryAddressStateService extends BaseStateService<DeliveryAddressState> {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);

  readonly list$ = this.getComputedProp$('list');
  readonly loading$ = this.getComputedProp$('loading');

  constructor() {
    super({ loading: false, list: [] });
  }

  get list(): DeliveryAddress[] {
    return this.getProp('list');
  }

  /** Shows a failure, and fails with it. */
  fetchDeliveryAddresses(force: boolean, destroyRef: DestroyRef): Promise<void> {
    return this.runObservable({
      source$: () => this.api.shippingAddressList(),
      next: ({ list }) => this.updateState('list', list ?? []),
      error: (failure) => void this.alerts.error(failure),
      cacheId: CacheId.DELIVERY_ADDRESS,
      isForceCache: force,
      destroyRef,
    });
  }
}
