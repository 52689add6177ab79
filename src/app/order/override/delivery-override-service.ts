import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { INTO_THE_SHOP, OrderType } from '../../core/platform';
import { VariablesStateService } from '../../core/texts';
import { CartStateService } from '../params/cart-state-service';
import type { CartStore } from '../params/cart-store';
import type { OrderService } from '../set-up/order-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';

/**
 * "The override": for the brand dantry the showcase that the buyer enters decides the order type, and the buyer picks
 * at most a day.
 */
@Injectable({ providedIn: 'root' })
export class DeliveryOverrideService {
  private readonly alerts = inject(AlertService);
  private readonly auth = inject(AuthService);
  private readonly cartState = inject(CartStateService);
  private readonly nav = inject(NavService);
  private readonly org = inject(OrgService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly texts = inject(VariablesStateService);

  get isNeedOverride(): boolean {
    return this.org.isDantry;
  }

  /** To be asked before a tap that leads into the shop: whether the tapped action may go on. */
  async findDeliveryType(
    showCaseId: string,
    actionCode: string,
    currentTypeCode: number,
    orderService: OrderService,
    cartStore: CartStore,
  ): Promise<boolean> {
    if (!this.isNeedOverride || !INTO_THE_SHOP.includes(actionCode)) return true;
    // An order without its type or place could not take a product: the sheet was swiped away, or the order has gone.
    if (showCaseId === this.cartState.showCaseIdFromBtn && !cartStore.isAddressEmpty) return true;
    if (!this.auth.isLogged() && !(await this.askForLogin())) return false;

    const { delivery_type } = this.shop;
    const type = await this.findType(showCaseId);
    if (!type) return false;
    if (type.code !== currentTypeCode) {
      if (!(await this.cartResetHandler(orderService, cartStore))) {
        this.shop.setDeliveryType(delivery_type); // finding the type has changed it, and the order goes on as it was
        return false;
      }
      this.cartState.setShowCaseIdFromBtn(showCaseId);
      orderService.setBrandIdByShowCaseId(showCaseId);
    }
    const properties = { isSmall: true, orderType: type };
    return (await this.nav.openModal('OrderParamsModal', { cssClass: 'auto-height' }, properties)) === true;
  }

  /** A cart cannot change its order type: asks the buyer to drop a filled one. True when the cart is empty afterwards. */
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

  /** A login sheet that was closed is no login. */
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
