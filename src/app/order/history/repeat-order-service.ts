import { type DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { LibraryFunctionService } from '../../core/product';
import { ApiService, type CopyOrderReply } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { ShopCartService } from '../cart';

interface RepeatOptions {
  /** The sheet in which the guest asks. */
  sheet?: DestroyRef;
  /** Text keys, for when nothing of the order is on sale and for when some of it is not. */
  noneLeft?: string;
  someMissing?: string;
  /** Runs once the cart page is open, before the guest is told what is missing. */
  inCart?: () => Promise<unknown>;
}

/** Fills the cart with what an earlier order held, and opens it. */
@Injectable({ providedIn: 'root' })
export class RepeatOrderService {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly cart = inject(ShopCartService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly nav = inject(NavService);
  private readonly router = inject(Router);
  private readonly texts = inject(VariablesStateService);
  private readonly running = signal<string | null>(null);

  /** The order that is being repeated. Meanwhile no other is. */
  readonly orderId = this.running.asReadonly();

  /** Tells the guest of every failure itself. Whoever has left before the reply comes keeps the cart. */
  async copyOrder(orderId: string, options: RepeatOptions = {}): Promise<void> {
    if (this.running()) return;
    this.running.set(orderId);
    const page = this.page();
    try {
      const reply = await this.api.copyOrder({ order_id: orderId });
      if (page === this.page() && !options.sheet?.destroyed) await this.takeOver(reply, options);
    } catch (failure) {
      void this.alerts.error(failure);
    } finally {
      this.running.set(null);
    }
  }

  /** A page that the guest has left is kept for the way back, so it does not tell. */
  private page(): string {
    return this.router.url.split('#')[0];
  }

  private async takeOver({ cart, skippedProducts }: CopyOrderReply, options: RepeatOptions): Promise<void> {
    const {
      noneLeft = 'myPurchases.alert.positionsOutOfStock',
      someMissing = 'myPurchases.alert.somePositionsOutOfStock',
    } = options;
    const items = (cart ?? []).map(({ product, feature_id, count, modifiers }) => ({
      product: { ...product, modifiers: this.functions.prepareModifiers(product.modifiers ?? {}) },
      feature: product.features?.[feature_id],
      count,
      modifiers,
    }));
    this.cart.clearProducts();
    if (!items.length) return this.tell(noneLeft);
    for (const item of items) this.cart.add(item);
    void this.cart.remoteCalcCart();
    await this.nav.shopCart();
    await options.inCart?.();
    if (skippedProducts?.length) this.tell(someMissing);
  }

  private tell(key: string): void {
    void this.alerts.error(this.texts.getVariable(key));
  }
}
