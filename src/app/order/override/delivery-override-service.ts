import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { INTO_THE_SHOP, OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { CartStateService } from '../params/cart-state-service';
import type { CartStore } from '../params/cart-store';
import type { OrderService } from '../set-up/order-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';

/**
 * "The override" is a rule of the brand dantry: the showcase that the buyer enters decides the order type, and the
 * buyer chooses no more than a day.
 */
@Injectable({ providedIn: 'root' })
export class DeliveryOverrideService {
  private readonly alerts = inject(AlertService);
  private readonly auth = inject(AuthService);
  private readonly cartState = inject(CartStateService);
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly org = inject(OrgService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly texts = inject(VariablesStateService);

  get isNeedOverride(): boolean {
    return this.org.isDantry;
  }

  /** Call it before an action that leads into the shop. Answers whether the action may go on. */
  async findDeliveryType(
    showCaseId: string,
    actionCode: string,
    currentTypeCode: number,
    orderService: OrderService,
    cartStore: CartStore,
  ): Promise<boolean> {
    if (!this.isNeedOverride || !INTO_THE_SHOP.includes(actionCode)) return true;
    if (this.orderState.table) return true; // the order is brought there, whatever the showcase
    // The guest is in this showcase already, and the order has its place. Without one it could not take a product.
    if (showCaseId === this.cartState.showCaseIdFromBtn && !cartStore.isAddressEmpty) return true;
    if (!this.auth.isLogged() && !(await this.askForLogin())) return false;

    const { delivery_type } = this.shop;
    const type = await this.findType(showCaseId);
    if (!type) return false;
    const isOther = type.code !== currentTypeCode;
    // The sheet offers the cafés of the order's brand.
    const mayGoOn =
      (!isOther || (await this.cartResetHandler(orderService, cartStore))) &&
      (await orderService.setBrandIdByShowCaseId(showCaseId));
    if (!mayGoOn) {
      this.shop.setDeliveryType(delivery_type); // `findType` has changed it, and the order stays as it was
      return false;
    }
    if (isOther) this.cartState.setShowCaseIdFromBtn(showCaseId);
    const properties = { isSmall: true, orderType: type };
    const answer = await this.nav.openModal('OrderParamsModal', { cssClass: 'auto-height' }, properties);
    if (answer !== true) return false;
    this.cartState.setShowCaseIdFromBtn(showCaseId); // or whatever the tap leads to would open the sheet again
    return true;
  }

  /**
   * The order type of a filled cart cannot change, so the buyer is asked whether to empty it. True when the cart is
   * empty then.
   */
  async cartResetHandler(orderService: OrderService, cartStore: CartStore): Promise<boolean> {
    if (orderService.isCartEmpty()) return true;
    const text = (name: string) => this.texts.getVariable(`order.deliveryOverride.cartResetWarning.${name}`);
    const answer = await this.alerts.askUser({
      header: text('header'),
      buttons: [
        { text: text('acceptLabel'), handlerValue: 'new' },
        { text: text('rejectLabel'), handlerValue: 'cancel', role: 'cancel' },
      ],
    });
    if (answer !== 'new') return false;
    cartStore.clear();
    return true;
  }

  /** True when a buyer is logged in afterwards: the guest may have closed the login sheet. */
  private async askForLogin(): Promise<boolean> {
    await this.auth.suggestLoginIfUnlogged();
    return this.auth.isLogged();
  }

  private async findType(showCaseId: string): Promise<OrderType | null> {
    try {
      return new OrderType(...this.shop.getDeliveryOverrideTypeItems(showCaseId));
    } catch (error) {
      const message = error instanceof Error ? error.message : '';
      await this.alerts.alert(this.texts.getVariable('global.errorLabel'), message);
      return null;
    }
  }
}
