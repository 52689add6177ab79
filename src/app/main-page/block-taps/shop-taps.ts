import { inject, Injectable } from '@angular/core';
import { DeliveryOverrideService } from '../../order/override';
import { CartStateService, CartStore } from '../../order/params';
import { OrderService } from '../../order/set-up';
import { OrderTypeStateService } from '../../order/type-and-place';

/** What taps on the page's blocks ask and tell the shop. Its code comes with the order engine, after the first screen. */
@Injectable({ providedIn: 'root' })
export class ShopTaps {
  private readonly override = inject(DeliveryOverrideService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly orderService = inject(OrderService);
  private readonly cartStore = inject(CartStore);
  private readonly cartState = inject(CartStateService);

  mayGoOn(action: string, showCaseId: string): Promise<boolean> {
    const { override, orderType, orderService, cartStore } = this;
    return override.findDeliveryType(showCaseId, action, orderType.type?.code ?? 0, orderService, cartStore);
  }

  /** The showcase and the way by which the guest enters the shop. */
  remember(action: string, showCaseId: string): void {
    this.cartState.setShowCaseIdFromBtn(showCaseId);
    this.cartState.setActionFromBtn(action);
  }
}
