// What the server's actions "shop", "cart" and "register_desk" do.
import { inject } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { NavigationActionCode } from '../../core/platform';
import { AppSettingsStateService, OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import type { ActionHandler } from '../../shell/actions';
import { ProductGate } from '../gate';
import { DeliveryOverrideService } from '../override';
import { CartStateService, CartStore, OrderCartStateService } from '../params';
import { OrderService } from '../set-up';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';

/**
 * Opens the catalogue at a showcase. If the cart was begun for another kind of order, the guest may keep it or empty
 * it.
 */
export const enterShop: ActionHandler = async (showCaseId = '') => {
  const nav = inject(NavService);
  const settings = inject(AppSettingsStateService);
  const orderType = inject(OrderTypeStateService);
  const cartState = inject(CartStateService);
  const cartStore = inject(CartStore);
  const orderService = inject(OrderService);
  const override = inject(DeliveryOverrideService);
  const typeCode = () => orderType.type?.code ?? 0;

  // A filled cart stays. The guest is asked for its place before the next product or the order.
  // The order type stays, as the café of the other brand may only be missing after a look at this one.
  if (cartStore.isAddressEmpty && orderService.checkEmptyCart()) cartStore.clear(!override.isNeedOverride);
  const typeBefore = typeCode();
  const { SHOP } = NavigationActionCode;
  if (!(await override.findDeliveryType(showCaseId, SHOP, typeBefore, orderService, cartStore))) return;
  const mayGoOn =
    !override.isNeedOverride || !showCaseId || (await orderService.setBrandIdByShowCaseId(showCaseId));
  if (!mayGoOn) return;
  cartState.setShowCaseIdFromBtn(showCaseId);
  cartState.setActionFromBtn(SHOP);

  const canKeepCart = orderService.checkEmptyCart() || settings.isMonoShowCase || typeCode() === typeBefore;
  const answer = canKeepCart ? 'continue' : await orderService.suggestNewOrder();
  if (!answer) return;
  if (answer === 'new') cartStore.clear();
  await nav.shopCategoryList(showCaseId || undefined);
};

/** The guest goes on from a showcase that they have tapped to the whole catalogue, if there is one. */
export function leaveShowCase(): void {
  const { brandId } = inject(OrderSalePointStateService);
  if (inject(OrgService).hasWholeMenu(brandId)) inject(CartStateService).setShowCaseIdFromBtn('');
}

/** Opens the cart. When it is empty, the guest is offered the catalogue instead. */
export const openCart: ActionHandler = async () => {
  const nav = inject(NavService);
  const texts = inject(VariablesStateService);
  const alerts = inject(AlertService);
  const { isNeedOverride } = inject(DeliveryOverrideService);
  const orderService = inject(OrderService);
  const gate = inject(ProductGate);

  if (orderService.isCartEmpty()) await gate.settled();
  if (!orderService.isCartEmpty()) {
    await nav.shopCart();
    return;
  }
  const header = texts.getVariable('shop.cart.emptyCartError.header');
  const buttons = isNeedOverride
    ? { noText: 'Ok', yesText: '' }
    : {
        noText: texts.getVariable('global.cancelLabel'),
        yesText: texts.getVariable('shop.cart.emptyCartError.acceptLabel'),
      };
  if (await alerts.confirm({ header, message: '', ...buttons })) await nav.shop();
};

/** A guest at a table goes on with the order there. Anybody else is asked to scan a table's code first. */
export const openTable: ActionHandler = async () => {
  const nav = inject(NavService);
  const { deskQrUrl, isAddOrderAllow } = inject(OrderStateService).getOrderState();
  const { count } = inject(OrderCartStateService);
  if (!deskQrUrl) await nav.openModal('RegistrationDeskModalComponent', { cssClass: 'large-height' });
  else if (count && isAddOrderAllow) await nav.shopCart();
  else await nav.shopCategoryList();
};
