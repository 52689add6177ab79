import { DestroyRef, DOCUMENT, inject, Injectable } from '@angular/core';
import { lookAgain } from '../../core/look-again';
import { NavService } from '../../core/navigation';
import { ApiService } from '../../core/server';
import { StorageService } from '../../core/storage';
import { type OrderState, OrderStateService } from '../../core/store';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';

const STATUS_PERIOD_MS = 7000;

/** Asks the server regularly whether the guest's table is still open. If not, the guest has no table any more. */
@Injectable({ providedIn: 'root' })
export class RegisteredDeskLogoutService {
  private readonly page = inject(DOCUMENT);
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly storage = inject(StorageService);
  private timer?: ReturnType<typeof setInterval>;

  constructor() {
    lookAgain(() => this.check());
    inject(DestroyRef).onDestroy(() => this.stopWatchAndUnsubscribe());
  }

  startWatching(): void {
    this.timer ??= setInterval(() => this.check(), STATUS_PERIOD_MS);
  }

  /**
   * After a failure the next check asks again. Out of sight a tab asks nothing: with the end of the table it would take
   * the type and the place from the order that the guest has begun in another tab.
   */
  check(): void {
    if (!this.page.hidden) this.checkStatus().catch(console.warn);
  }

  stopWatchAndUnsubscribe(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  /** Whether the table of this order is open. Without an order, it is the guest's present table. */
  async isTableOpen(orderId: string): Promise<boolean> {
    const { found, open } = await this.api.statusDesk(orderId ? { order_id: orderId } : undefined);
    return found === true && open === true;
  }

  /** Call it when the server has closed the table. The cart stays, for another type of order. */
  forgetTable(): void {
    this.stopWatchAndUnsubscribe();
    // The café of a table is no choice of the guest's.
    const salePoint = this.orderState.table?.physicalSalePoint;
    if (salePoint && salePoint.id === this.place.orderSalePoint?.id) this.place.clearOrderSalePoint();
    this.orderState.clearRegisteredDesk();
    if (this.orderType.isInInstitution) this.orderType.clearType();
    this.shop.updateOrderTypes();
  }

  private async checkStatus(): Promise<void> {
    if (!this.orderState.table) return this.stopWatchAndUnsubscribe(); // a logout has removed the table
    await this.catchUpWithOtherTabs();
    const { deskNumber, orderId } = this.orderState.getOrderState();
    const isOpen = await this.isTableOpen(orderId);
    const now = this.orderState.getOrderState();
    const isOutdated = now.deskNumber !== deskNumber || now.orderId !== orderId;
    if (isOutdated || isOpen) return;
    this.forgetTable();
    await this.nav.main();
  }

  /**
   * The guest may have ordered or taken a table in another tab of the browser. The device has the last change of all
   * tabs.
   */
  private async catchUpWithOtherTabs(): Promise<void> {
    const known = this.orderState.getOrderState();
    const { value } = await this.storage.get('OrderState');
    const stored = JSON.parse(String(value)) as OrderState | null;
    if (!stored?.deskNumber || this.orderState.getOrderState() !== known) return;
    if (stored.deskNumber !== known.deskNumber || stored.orderId !== known.orderId)
      this.orderState.setOrderState(stored);
  }
}

/** Goes on with the checks after a new start. The table may be that of yesterday, so the first one is made at once. */
export function watchTable(): void {
  const watch = inject(RegisteredDeskLogoutService);
  watch.startWatching();
  watch.check();
}
