import { type DestroyRef, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { NavigationActionCode as Code } from '../../core/platform';
import { LibraryFunctionService } from '../../core/product';
import { ApiService, type CopyOrderReply } from '../../core/server';
import { Latest } from '../../core/start';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { ChooseAddressService } from '../addresses';
import type { AddCartItem } from '../cart';
import { DeliveryOverrideService } from '../override';
import { CartStateService, CartStore } from '../params';
import { MenuFinder, OrderService } from '../set-up';
import { ShopSettingsStore } from '../settings';
import { ShopCartService } from '../shop-cart';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';

interface RepeatOptions {
  /** The sheet from which the guest repeats the order. */
  sheet?: DestroyRef;
  /** Keys of the texts that say that none of the products are on sale, or not all of them. */
  noneLeft?: string;
  someMissing?: string;
  /** Runs once the cart page is open, before the guest is told what is missing. */
  inCart?: () => Promise<unknown>;
}

/** Fills the cart with what an earlier order held, and opens it. */
@Injectable({ providedIn: 'root' })
export class RepeatOrderService {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly cart = inject(ShopCartService);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly functions = inject(LibraryFunctionService);
  private readonly menus = inject(MenuFinder);
  private readonly nav = inject(NavService);
  private readonly order = inject(OrderService);
  private readonly orderState = inject(OrderStateService);
  private readonly org = inject(OrgService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly override = inject(DeliveryOverrideService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly places = inject(ChooseAddressService);
  private readonly router = inject(Router);
  private readonly shop = inject(ShopSettingsStore);
  private readonly texts = inject(VariablesStateService);
  private readonly running = signal<string | null>(null);
  private readonly latest = new Latest();
  /** The page on which the guest waits for the order that they repeat, and the sheet if they have tapped it in one. */
  private waitsOn = '';
  private waitsIn?: DestroyRef;

  get isOffered(): boolean {
    return this.cartStore.isForSale;
  }

  /** The order that is being repeated: the last one that the guest has tapped. */
  readonly orderId = this.running.asReadonly();

  /**
   * Tells the guest about every failure. If the guest has left the page before the reply comes, the cart stays as it
   * was.
   */
  async copyOrder(orderId: string, options: RepeatOptions = {}): Promise<void> {
    this.waitsOn = this.page();
    this.waitsIn = options.sheet;
    if (this.running() === orderId) return;
    this.running.set(orderId);
    const isLatest = this.latest.begin();
    const isHere = () => isLatest() && this.waitsOn === this.page() && !this.waitsIn?.destroyed;
    try {
      const reply = await this.api.copyOrder({ order_id: orderId });
      if (!isHere()) return;
      const items = this.itemsOf(reply);
      if (items.length && !(await this.chooseMenu(items, isHere))) return;
      await this.takeOver(items, !!reply.skippedProducts?.length, options);
    } catch (failure) {
      if (isLatest()) void this.alerts.error(failure);
    } finally {
      if (isLatest()) this.running.set(null);
    }
  }

  /** The address tells whether the guest is still here: the page itself is kept for the way back. */
  private page(): string {
    return this.router.url.split('#')[0];
  }

  private itemsOf({ cart }: CopyOrderReply): AddCartItem[] {
    return (cart ?? []).map(({ product, feature_id, count, modifiers }) => ({
      product: { ...product, modifiers: this.functions.prepareModifiers(product.modifiers ?? {}) },
      feature: product.features?.[feature_id],
      count,
      modifiers,
    }));
  }

  /**
   * Gives the order the showcase that has these products, with its brand, or no brand when there is no such showcase.
   * Answers false when the cart has to stay as it is.
   */
  private async chooseMenu(items: AddCartItem[], isHere: () => boolean): Promise<boolean> {
    if (this.orderState.table) return true;
    const showCaseId = await this.menus.find(items.map(({ product }) => product.id));
    if (showCaseId === null || !isHere()) return false;
    if (this.override.isNeedOverride && showCaseId) return this.chooseByShowCase(showCaseId, isHere);

    const brandId = this.shop.getBrandIdByShowCaseId(showCaseId);
    const isOther = brandId !== this.place.brandId && (brandId || this.shop.is_brands_enabled);
    // Its dishes follow at once: a reload must not find those of the other brand.
    if (isOther) void this.places.takeBrand(brandId, true);
    // A brand may sell some dishes in this showcase only. Without brands the whole menu has them all.
    const isWhole = !brandId && this.org.hasWholeMenu(null);
    if (isWhole || showCaseId) this.cartState.setShowCaseIdFromBtn(isWhole ? '' : showCaseId);
    return true;
  }

  /** For the brand dantry the menu also decides the order type, as after a tap on the main page. */
  private async chooseByShowCase(showCaseId: string, isHere: () => boolean): Promise<boolean> {
    const { cartStore, order } = this;
    const typeCode = this.orderType.type?.code ?? 0;
    const mayGoOn = await this.override.findDeliveryType(showCaseId, Code.SHOP, typeCode, order, cartStore);
    return mayGoOn && isHere() && order.setBrandIdByShowCaseId(showCaseId);
  }

  private async takeOver(
    items: AddCartItem[],
    isSomeMissing: boolean,
    options: RepeatOptions,
  ): Promise<void> {
    const {
      noneLeft = 'myPurchases.alert.positionsOutOfStock',
      someMissing = 'myPurchases.alert.somePositionsOutOfStock',
    } = options;
    this.cart.clearProducts();
    if (!items.length) return this.tell(noneLeft);
    for (const item of items) this.cart.add(item);
    void this.cart.remoteCalcCart();
    await (this.order.lacksBrand ? this.nav.brandsList() : this.nav.shopCart());
    this.waitsOn = this.page(); // for an order that the guest has tapped while this one opened the cart
    await options.inCart?.();
    if (isSomeMissing) this.tell(someMissing);
  }

  private tell(key: string): void {
    void this.alerts.error(this.texts.getVariable(key));
  }
}
