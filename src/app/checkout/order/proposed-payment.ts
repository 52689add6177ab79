import { inject, Injectable } from '@angular/core';
import { CartStateService, CartStore } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { EcomGoalCode, WexorService } from '../../shell/events';

/** Tells marketing which payment type the app proposes: once, however often the guest looks at the order. */
@Injectable({ providedIn: 'root' })
export class ProposedPayment {
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly shop = inject(ShopSettingsStore);
  private readonly wexor = inject(WexorService);
  private told = '';

  /** The app proposes one as long as the guest has chosen none that the shop has. */
  report(): void {
    const { payment_types } = this.shop;
    const { paymentType } = this.cartStore;
    if (!Object.keys(payment_types).length || payment_types[this.cartState.paymentType]) return;
    if (paymentType === this.told) return;
    this.told = paymentType;
    this.wexor.getEvents().goal(EcomGoalCode.SelectPaymentMethod, { item_id: paymentType });
  }
}
