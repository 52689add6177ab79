import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { CartProductRecord } from '../../core/order-records';
import { NavigationActionCode as Code } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { type AddCartItem, cartKeyOf } from '../cart';
import { startModifiers } from '../choices';
import { DeliveryOverrideService } from '../override';
import { CartStore, OrderCartStateService } from '../params';
import { OrderService } from '../set-up';
import { ShopSettingsStore } from '../settings';
import { ShopCartService } from '../shop-cart';
import { OrderTypeStateService } from '../type-and-place';

interface Entry {
  /** Puts the product into the cart, when it takes more than adding it. */
  enter?: () => void;
  /** A present may enter also when the menu does not sell it. */
  isPresent?: boolean;
}

/** Whether the menu has the product, and has it today. */
export const isOnSale = (product: CartProductRecord): boolean =>
  product.active !== false && product.is_active !== false && product.available_today !== false;

/**
 * Every product that is not in the cart yet goes through here: may it be sold, what does the order lack, then it is
 * added.
 */
@Injectable({ providedIn: 'root' })
export class ProductGate {
  private readonly alerts = inject(AlertService);
  private readonly cart = inject(ShopCartService);
  private readonly cartStore = inject(CartStore);
  private readonly order = inject(OrderService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly override = inject(DeliveryOverrideService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly texts = inject(VariablesStateService);
  /** By product id. A second tap on a product that is on its way into the cart does nothing more. */
  private readonly underWay = new Map<string, Promise<boolean>>();

  /** Answers false when the product did not go in. The guest knows why. */
  put(item: AddCartItem, { enter, isPresent }: Entry = {}): Promise<boolean> {
    return this.once(item.product, async () => {
      if (!(await this.check(item.product, isPresent))) return false;
      if (enter) enter();
      else this.cart.handleAddItem(this.withModifiers(item));
      void this.cart.remoteCalcCart();
      return true;
    });
  }

  /** Asks whether the product may be sold, and what the order lacks, before the guest chooses what goes in with it. */
  mayEnter(product: CartProductRecord): Promise<boolean> {
    return this.once(product, () => this.check(product));
  }

  /** Asks only what the order lacks, for products that are in the cart already. */
  async completeOrder(): Promise<boolean> {
    const [line] = Object.values(this.orderCart.products);
    if (!line || !(await this.showcaseDecides(line.product))) return false;
    await this.order.prepareCartData(line, false);
    return !this.order.isInvalidOrderParams();
  }

  /**
   * Ends when no product is on its way into the cart any more. Whoever opens the cart right after a tap on a product
   * waits for this.
   */
  async settled(): Promise<void> {
    await Promise.allSettled(this.underWay.values());
  }

  /**
   * Adds the modifiers that cannot be left out, because the guest has not opened the product's sheet. A product that is
   * in the cart keeps its own.
   */
  private withModifiers(item: AddCartItem): AddCartItem {
    const isInCart = this.cart.countProduct(cartKeyOf(item.product)) > 0;
    return isInCart ? item : { modifiers: startModifiers(item.product), ...item };
  }

  private once(product: CartProductRecord, work: () => Promise<boolean>): Promise<boolean> {
    const { id } = product;
    if (this.underWay.has(id)) return Promise.resolve(false);
    const outcome = work().finally(() => this.underWay.delete(id));
    this.underWay.set(id, outcome);
    return outcome;
  }

  private async check(product: CartProductRecord, isPresent = false): Promise<boolean> {
    if (this.shop.hide_mobile_app_cart || (!isPresent && !isOnSale(product))) {
      const reason = product.error_message || this.texts.getVariable('shop.product.unAvailableMessage');
      await this.alerts.alert('', reason);
      return false;
    }
    if (!(await this.showcaseDecides(product)) || !(await this.order.chooseBrand())) return false;
    const row = { product };
    await this.order.prepareCartData(row);
    return (
      !this.order.isInvalidOrderParams() &&
      !this.order.isExcludedInDelivery(row) &&
      !this.order.isExcludedInTakeAway(row)
    );
  }

  /**
   * The order type follows from the menu that the guest is in, else from the product's menu. This is so for the brand
   * dantry only.
   */
  private async showcaseDecides({ product_showcase_id }: CartProductRecord): Promise<boolean> {
    const { cartStore, order, override } = this;
    if (!override.isNeedOverride || this.orderState.table || !cartStore.isAddressEmpty) return true;
    const showCaseId = order.getProdctShowCaseId() ?? product_showcase_id;
    if (!showCaseId) {
      await this.alerts.alert('', 'Заказ начинается на главной странице: выберите там, как его получить');
      return false;
    }
    const typeCode = this.orderType.type?.code ?? 0;
    return override.findDeliveryType(showCaseId, Code.SHOP_PRODUCT, typeCode, order, cartStore);
  }
}
