import { DOCUMENT, inject, Injectable } from '@angular/core';
import { delay, firstValueFrom, from, fromEvent, merge } from 'rxjs';
import { SettingsService } from '../../core/storage';
import { CartCalculation } from './cart-calculation';
import { SavedCart } from './saved-cart';

const ORDER = 'order';
/** What the tabs know of the last order, of the places that were chosen last, and of the last touch. */
const LATEST = [
  'isOrderUnanswered',
  'lastOrder',
  'lastSalePoints',
  'lastDeliveryAddresses',
  'cartTouchedAt',
] as const;
/** What one tab stores reaches the others a moment later. */
const SPREADS_MS = 500;
/** An order that has no answer by then is given up, unless its tab has been stopped. */
const LONGEST_WAIT_MS = 40_000;

/**
 * A browser may have the app open in several tabs, over one saved cart. The tab that the guest turns to takes over what
 * the others have made of it. The others wait: two that followed each other would never come to rest.
 */
@Injectable({ providedIn: 'root' })
export class CartTabs {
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

  /**
   * Lets the other tabs know that this one waits for the answer to an order. A page that the guest leaves waits no more,
   * but Safari may keep its lock for as long as "back" can bring the page back.
   */
  noteOrder(answer: Promise<unknown>): void {
    const isKnown = from(Promise.allSettled([answer])).pipe(delay(SPREADS_MS));
    const isLeft = fromEvent(this.page.defaultView!, 'pagehide');
    this.locks
      ?.request(ORDER, { mode: 'shared' }, () => firstValueFrom(merge(isKnown, isLeft)))
      .catch(console.warn);
  }

  /**
   * Waits until no other tab waits for the answer to an order, and until the guest looks at this one. Then this tab knows
   * what the others know. A phone may stop a tab in the background that still has its lock: the wait ends without it.
   */
  async waitForOrder(): Promise<void> {
    const signal = AbortSignal.timeout(LONGEST_WAIT_MS);
    await this.locks?.request(ORDER, { signal }, () => undefined).catch(console.warn);
    if (this.page.hidden) await firstValueFrom(fromEvent(this.page, 'visibilitychange'));
    await this.catchUpWithOrder();
  }

  /** True when the cart on show has become another one. */
  async catchUp(): Promise<boolean> {
    await this.catchUpWithOrder();
    const isOther = await this.saved.catchUp();
    this.saved.clearGivenUp();
    if (isOther) void this.calculation.remoteCalcCart();
    return isOther;
  }

  private async catchUpWithOrder(): Promise<void> {
    for (const key of LATEST) await this.settings.catchUp(key);
  }

  /** A lock ends with its tab. Pages that were not loaded by a secure address have none. */
  private get locks(): LockManager | undefined {
    return this.page.defaultView?.navigator.locks;
  }
}
