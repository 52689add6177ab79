import { inject, Injectable, Injector } from '@angular/core';
import { AreasService, CodeLoader } from '../../core/areas';
import { AuthService } from '../../core/identity';
import { lookAgain } from '../../core/look-again';
import { ApiService } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { FIRST_SCREEN } from './first-screen';
import { SHOP } from './shop';

/**
 * The steps of the start that continue where the buyer has left off: with the code for the till, the table, or the
 * login.
 */
@Injectable({ providedIn: 'root' })
export class BuyerAtStart {
  private readonly injector = inject(Injector);
  private readonly areas = inject(AreasService);
  private readonly auth = inject(AuthService);
  private readonly api = inject(ApiService);
  private readonly orderState = inject(OrderStateService);
  private readonly code = inject(CodeLoader);
  private readonly firstScreen = inject(FIRST_SCREEN);
  private readonly shop = inject(SHOP);

  constructor() {
    // The app may be kept in memory for days. Nobody who pulls a page waits for this.
    lookAgain(() => void this.renewOfflineCodes().catch(console.error));
  }

  async resume(): Promise<void> {
    this.renewOfflineCodes().catch(console.error);
    void this.subscribeOnRegisteredDeskObserver();
    this.shop.updateOrderTypes();
    if (this.auth.isLogged()) this.handleWexorLogin().catch(console.error);
  }

  /** Only the offline page shows them, so they wait for the first screen. */
  private async renewOfflineCodes(): Promise<void> {
    await this.firstScreen;
    if (!this.auth.isLogged()) return;
    const { OrderCodeService } = await this.code.loadInTime(() => import('../../core/payment-code'));
    await this.injector.get(OrderCodeService).getNewOfflineOrderCode();
  }

  private async subscribeOnRegisteredDeskObserver(): Promise<void> {
    if (!this.orderState.getIsMobileOrderActive()) return;
    await this.code.loadInTime(() => this.areas.call('watchTable'));
  }

  private async handleWexorLogin(): Promise<void> {
    await this.auth.passLoginToWexor(this.api);
    await this.areas.call('askToAcceptMessages');
  }
}
