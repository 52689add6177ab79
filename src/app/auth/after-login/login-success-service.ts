import { inject, Injectable } from '@angular/core';
import { AuthService } from '../../core/identity';
import { MessagesService } from '../../core/messages';
import { OrderCodeService } from '../../core/payment-code';
import { ApiService, OfflineStageService } from '../../core/server';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { MainMenuService } from '../../shell/menus';
import { LoginStateService } from '../code-requests/login-state-service';

/** On a poor line the rest comes when the sheet has long closed. */
const LONGEST_WAIT_MS = 3000;

/** What follows once the server has let a buyer in, on whichever screen that was. */
@Injectable({ providedIn: 'root' })
export class LoginSuccessService {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly offlineCopies = inject(OfflineStageService);
  private readonly orderCodes = inject(OrderCodeService);
  private readonly messages = inject(MessagesService);
  private readonly menus = inject(MainMenuService);
  private readonly salePoint = inject(OrderSalePointStateService);
  private readonly codes = inject(LoginStateService);

  /** Never fails: the buyer is logged in, whatever of the rest could not be had. */
  async onLoginSuccess({ reloadMenu }: { reloadMenu: boolean }): Promise<void> {
    await this.codes.forget();
    this.auth.login(); // first, as the guest may close the app before the rest has come
    await Promise.race([this.refresh(reloadMenu), new Promise((end) => setTimeout(end, LONGEST_WAIT_MS))]);
  }

  private async refresh(reloadMenu: boolean): Promise<void> {
    const known = this.auth.passLoginToWexor(this.api); // first: the question about messages depends on it
    await this.offlineCopies.cacheOfflineData();
    await Promise.all([
      known,
      reloadMenu && this.reloadMenu(),
      this.orderCodes.getNewOfflineOrderCode(),
      this.messages.setUnreadMessages(),
    ]);
  }

  private async reloadMenu(): Promise<void> {
    try {
      await this.menus.callApiMainMenu(this.salePoint.cityId, true);
    } catch (error) {
      console.error(error);
    }
  }
}
