import { inject, Injectable, signal } from '@angular/core';
import { AlertService, type Confirmation } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { ApiService } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { CartStore, OrderParamsUserInfoStateService } from '../../order/params';
import { PopoverCtrlService, RegDeskPopoverTemplateExitImpossibleComponent } from '../../order/popovers';
import { ShopCartService } from '../../order/shop-cart';
import { RegisteredDeskLogoutService } from '../../order/table';
import { OrderTelling } from '../../order/telling';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { MainMenuService } from '../../shell/menus';

/** The two ways out of the account. Both end with an empty device and a fresh start of the app. */
@Injectable({ providedIn: 'root' })
export class LeaveAccountService {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly auth = inject(AuthService);
  private readonly texts = inject(VariablesStateService);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly menus = inject(MainMenuService);
  private readonly table = inject(OrderStateService);
  private readonly watch = inject(RegisteredDeskLogoutService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly place = inject(OrderSalePointStateService);
  private readonly telling = inject(OrderTelling);
  private readonly customer = inject(OrderParamsUserInfoStateService);
  private readonly leaving = signal(false);

  /** The server has been asked and has not refused. */
  readonly isLeaving = this.leaving.asReadonly();

  async exitFromApp(): Promise<void> {
    if (this.leaving() || (await this.isHeldAtTable())) return;
    if (!(await this.alerts.confirm(this.question('exit')))) return;
    await this.leave(async () => {
      this.customer.setPhone('');
      await this.api.logout();
      this.cart.clear();
    });
  }

  async removeAccount(): Promise<void> {
    if (this.leaving()) return;
    const isSure = await this.alerts.confirm({
      ...this.question('delete'),
      noText: this.texts.getVariable('profile.confirmation.delete.rejectText'),
      yesText: this.texts.getVariable('profile.confirmation.delete.confirmText'),
    });
    if (!isSure || (await this.isHeldAtTable())) return;
    await this.leave(async () => {
      await this.api.clearClientBuyer();
      this.cartStore.clearTypeAndPlace();
      void this.telling.settle().catch(console.warn); // or the server would keep the address for the next buyer on this phone
    });
  }

  private async leave(tellServer: () => Promise<unknown>): Promise<void> {
    if (this.leaving()) return;
    this.leaving.set(true);
    this.watch.forgetTable(); // first, so that nothing more is asked in the buyer's name
    this.place.setDeliveryAddressId(null);
    this.place.setDeliverySalePointId(null);
    try {
      await tellServer();
    } catch (failure) {
      this.leaving.set(false);
      void this.alerts.error(failure);
      return;
    }
    await this.auth.logoutWithReload();
    // Side by side: the app starts afresh in a moment, and waits for neither.
    this.menus.callApiMainMenu(this.place.cityId, true).catch(console.error);
    this.cartStore.clearCityId().catch(console.error);
  }

  /** An order at a table has to be paid first. */
  private async isHeldAtTable(): Promise<boolean> {
    const { deskNumber, orderId } = this.table.getOrderState();
    if (!deskNumber || !orderId) return false;
    await this.popovers.createPopover(RegDeskPopoverTemplateExitImpossibleComponent);
    return true;
  }

  private question(kind: 'exit' | 'delete'): Confirmation {
    const text = (part: string) => this.texts.getVariable(`profile.confirmation.${kind}.${part}`);
    return { header: text('header'), message: text('message') };
  }
}
