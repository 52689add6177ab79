import { DOCUMENT, inject, Injectable } from '@angular/core';
import { SettingsService } from '../../core/storage';
import { CartCalculation } from './cart-calculation';
import { SavedCart } from './saved-cart';

const ORDER = 'order';

/**
 * A browser may have the app open in several tabs, over one saved cart. The tab that the guest turns to takes over what
 * the others have made of it. The others wait: two that followed each other would never come to rest.
 */
@Injectable({ providedIn: 'root' })
export class OtherTabs {
  private readonly page = inject(DOCUMENT);
  private readonly settings = inject(SettingsService);
  private readonly saved = inject(SavedCart);
  private readonly calculation = inject(CartCalculation);

  follow(): void {
    const catchUp = () => void (this.page.hasFocus() && this.catchUp());
    this.page.addEventListener('visibilitychange', catchUp);
    this.page.defaultView?.addEventListener('focus', catchUp);
    this.page.defaultView?.addEventListener('storage', catchUp);
  }

  /** Lets the other tabs know that this one has an order on its way, and will tell what has become of it. */
  noteOrder(order: Promise<unknown>): void {
    this.locks?.request(ORDER, { mode: 'shared' }, () => order).catch(console.warn);
  }

  /** Waits while another tab has an order on its way: until the guest has read its outcome there, or that tab is gone. */
  async waitForOrder(): Promise<void> {
    await this.locks?.request(ORDER, () => undefined).catch(console.warn);
    await this.catchUp();
  }

  /** True when the cart on show has become another one. */
  async catchUp(): Promise<boolean> {
    await this.settings.catchUp('isOrderUnanswered');
    await this.settings.catchUp('lastOrder');
    const isOther = await this.saved.catchUp();
    if (isOther) void this.calculation.remoteCalcCart();
    return isOther;
  }

  /** A lock ends with its tab. Pages that were not loaded by a secure address have none. */
  private get locks(): LockManager | undefined {
    return this.page.defaultView?.navigator.locks;
  }
}
