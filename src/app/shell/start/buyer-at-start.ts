import { inject, Injectable } from '@angular/core';
import { AreasService } from '../../core/areas';
import { AuthService } from '../../core/identity';
import { OrderCodeService } from '../../core/payment-code';
import { ApiService } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { SHOP } from './shop';

/**
 * The steps of the start that continue where the buyer has left off: with the code for the till, the table, or the
 * login.
 */
@Injectable({ providedIn: 'root' })
export class BuyerAtStart {
  private readonly areas = inject(AreasService);
  private readonly auth = inject(AuthService);
  private readonly api = inject(ApiService);
  private readonly orderState = inject(OrderStateService);
  private readonly orderCodes = inject(OrderCodeService);
  private readonly shop = inject(SHOP);

  async resume(): Promise<void> {
    if (this.auth.isLogged()) await this.orderCodes.getNewOfflineOrderCode();
    await this.subscribeOnRegisteredDeskObserver();
    this.shop.updateOrderTypes();
    if (this.auth.isLogged()) this.handleWexorLogin().catch(console.error);
  }

  private async subscribeOnRegisteredDeskObserver(): Promise<void> {
    if (this.orderState.getIsMobileOrderActive()) await this.areas.call('watchTable');
  }

  private async handleWexorLogin(): Promise<void> {
    await this.auth.passLoginToWexor(this.api);
    await this.areas.call('askToAcceptMessages');
  }
}
