import { DestroyRef, inject, Injectable } from '@angular/core';
import { NavService } from '../../core/navigation';
import { ApiService } from '../../core/server';
import { StorageService } from '../../core/storage';
import { type OrderState, OrderStateService } from '../../core/store';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTypeStateService } from '../type-and-place';

const STATUS_PERIOD_MS = 7000;

/** Watches the guest's table, and ends it when the restaurant has closed it. */
@Injectable({ providedIn: 'root' })
export class RegisteredDeskLogoutService {
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly storage = inject(StorageService);
  private timer?: ReturnType<typeof setInterval>;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stopWatchAndUnsubscribe());
  }

  startWatching(): void {
    // A request that fails is asked again at the next tick.
    this.timer ??= setInterval(() => void this.checkStatus().catch(console.warn), STATUS_PERIOD_MS);
  }

  stopWatchAndUnsubscribe(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  /** Whether the order's table is open; without an order, the guest's own. */
  async isTableOpen(orderId: string): Promise<boolean> {
    const { found, open } = await this.api.statusDesk(orderId ? { order_id: orderId } : undefined);
    return found === true && open === true;
  }

  /** For a table that the server has closed. The cart stays, for another type of order. */
  forgetTable(): void {
    this.stopWatchAndUnsubscribe();
    this.orderState.clearRegisteredDesk();
    if (this.orderType.isInInstitution) this.orderType.clearType();
    this.shop.updateOrderTypes();
  }

  private async checkStatus(): Promise<void> {
    if (!this.orderState.table) return this.stopWatchAndUnsubscribe(); // logging out has cleared it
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
   * In another tab of the browser the guest may have ordered, or taken another table. What is stored is the last change
   * of them all.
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

/** The watch goes on after a restart. */
export function watchTable(): void {
  inject(RegisteredDeskLogoutService).startWatching();
}
