import { effect, inject, Injectable, Injector, untracked } from '@angular/core';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { MenuTerms } from '../../core/menus';
import { NavService } from '../../core/navigation';
import { OrgService } from '../../core/organisation';
import { INTO_THE_SHOP, type OrderType } from '../../core/platform';
import type { CatalogueRequest } from '../../core/server';
import { InitializableService } from '../../core/start';
import { AppSettingsStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { ChooseAddressService } from '../addresses/choose-address-service';
import { CartStateService } from '../params/cart-state-service';
import { CartStore, ONLY_IN_CAFE } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderRequestParams } from '../params/order-request-params';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { ShopSettingsUtilsService } from '../settings/shop-settings-utils-service';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { MenuFinder } from './menu-finder';

/** A row of the catalogue or a line of the cart. */
interface ProductRowToOrder {
  product: { allowed_physical_sale_points?: { id: string; amount?: number | string | null }[] };
}

type NewOrderAnswer = 'new' | 'continue' | '';

/** Asks the buyer for what an order needs, before the shop opens and before a product goes into the cart. */
@Injectable({ providedIn: 'root' })
export class OrderService extends InitializableService {
  private readonly injector = inject(Injector);
  private readonly alerts = inject(AlertService);
  private readonly auth = inject(AuthService);
  private readonly nav = inject(NavService);
  private readonly org = inject(OrgService);
  private readonly router = inject(Router);
  private readonly texts = inject(VariablesStateService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly menus = inject(MenuFinder);
  private readonly menuTerms = inject(MenuTerms);
  private readonly shop = inject(ShopSettingsStore);
  private readonly salePoints = inject(ShopSettingsUtilsService);
  private readonly cartStore = inject(CartStore);
  private readonly cartState = inject(CartStateService);
  private readonly dateTime = inject(OrderDateTimeStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly places = inject(ChooseAddressService);
  private readonly requestParams = inject(OrderRequestParams);
  private newOrderQuestion?: Promise<NewOrderAnswer>;

  constructor() {
    super('OrderService', []);
  }

  /** From now on the order's time is checked when type or place bring other hours. */
  init(): void {
    const { injector, cartStore } = this;
    effect(
      () => {
        if (cartStore.orderTime.fullDeliveryTime) untracked(() => void cartStore.updateOrderTime());
      },
      { injector },
    );
  }

  /** Whether a buyer is logged in. When nobody is, the guest is asked to log in first. */
  async login(): Promise<boolean> {
    if (!this.auth.isLogged()) {
      await this.nav.openModal('LoginPage', { cssClass: 'large-height' }, { isFromOrder: false });
    }
    return this.auth.isLogged();
  }

  // ── Before the shop opens ──

  /** Asks what the shop needs to know first. Answers whether the list of categories may open. */
  async prepareCart(): Promise<boolean> {
    if (!(await this.login())) return false;
    if (!(await this.autoSetBrand())) return false;
    if (this.lacksBrand) {
      void this.nav.brandsList();
      return false;
    }
    if (!this.shop.is_address_on_first_step || !this.cartStore.takesOrders) return true;
    if (!(await this.setupOrderType())) return false;
    await this.setupAddress();
    return !this.orderType.type || !this.cartStore.isAddressEmpty;
  }

  get lacksBrand(): boolean {
    return !this.place.brandId && !!this.shop.is_brands_enabled;
  }

  /** Whether the order has a brand. When the city has only one, the order takes it without a question. */
  async hasBrand(): Promise<boolean> {
    return !this.lacksBrand || ((await this.autoSetBrand()) && !this.lacksBrand);
  }

  /** Whether the order has a brand. Without one the guest chooses it now, and the catalogue of that brand opens. */
  async chooseBrand(): Promise<boolean> {
    if (await this.hasBrand()) return true;
    const isInShop = await this.nav.shopCategoryList();
    return this.lacksBrand ? this.waitForBrand() : isInShop;
  }

  /** Waits while the guest chooses on the page of brands. True when the shop opens after that, with a brand. */
  async waitForBrand(): Promise<boolean> {
    if (!this.auth.isLogged()) return false;
    const { url } = await firstValueFrom(
      this.router.events.pipe(
        filter((event) => event instanceof NavigationEnd || event instanceof NavigationError),
        // Any other page ends the wait, and so does a page of brands that can't be loaded.
        filter((event) => event.url.startsWith('/brands/') === event instanceof NavigationError),
      ),
    );
    return url.startsWith('/shop/') && !this.lacksBrand;
  }

  /**
   * Gives the order the only brand of the city, or the one whose showcase the buyer has tapped. False when the buyer
   * keeps the order of another brand.
   */
  async autoSetBrand(): Promise<boolean> {
    if (!(await this.setBrandOfCart())) return false;
    const { brands } = this.cartStore;
    if (!this.place.brandId && brands.length === 1) {
      await this.places.takeBrand(brands[0].id);
      return true;
    }
    const { showCaseIdFromBtn, actionFromBtn } = this.cartState;
    if (!showCaseIdFromBtn || !INTO_THE_SHOP.includes(actionFromBtn)) return true;
    const brandId = this.shop.getBrandIdByShowCaseId(showCaseIdFromBtn);
    if (!brandId || brandId === this.place.brandId) return true;
    return this.setBrandIdByShowCaseId(showCaseIdFromBtn);
  }

  /**
   * Gives a filled cart without a brand the one that sells its dishes: the shop may have got its second brand since
   * yesterday. False when the menus can't be had, which the guest has been told unless it `isQuiet`.
   */
  async setBrandOfCart(isQuiet = false): Promise<boolean> {
    if (!this.lacksBrand || this.isCartEmpty()) return true;
    const ids = Object.values(this.orderCart.products).map(({ product }) => product.id);
    const menu = await this.menus.find(ids, isQuiet);
    const brandId = menu && this.shop.getBrandIdByShowCaseId(menu);
    if (brandId) this.cartStore.setBrandId(brandId);
    return menu !== null;
  }

  /**
   * Gives the order this brand, and answers "new". When the cart has products of another brand, the buyer is asked
   * first. With "continue" or no answer the cart and its brand stay.
   */
  async takeBrand(id: string): Promise<NewOrderAnswer> {
    if (!(await this.setBrandOfCart())) return '';
    const { brandId } = this.place; // may be missing in a shop with only one brand
    const isOther = !!brandId && String(brandId) !== id;
    const answer = isOther && !this.checkEmptyCart() ? await this.suggestNewOrder() : 'new';
    if (answer !== 'new') {
      this.cartStore.forgetOtherShowCase();
      return answer;
    }
    if (isOther) this.cartStore.clear(true); // `takeBrand` sees to the place
    await this.places.takeBrand(id);
    return answer;
  }

  /**
   * Gives the order the brand of this showcase, if it has one. False when the buyer keeps the order of another brand; if
   * they want to go on with that, its catalogue opens.
   */
  async setBrandIdByShowCaseId(showCaseId: string): Promise<boolean> {
    const brandId = this.shop.getBrandIdByShowCaseId(showCaseId);
    if (!brandId) {
      await this.places.takeBrand(null);
      return true;
    }
    const answer = await this.takeBrand(brandId);
    if (answer === 'continue') void this.nav.shop();
    return answer === 'new';
  }

  /** Answers "new", "continue", or with an empty text for neither. A second quick tap waits for the same answer. */
  suggestNewOrder(): Promise<NewOrderAnswer> {
    return (this.newOrderQuestion ??= this.askAboutNewOrder().finally(
      () => (this.newOrderQuestion = undefined),
    ));
  }

  private async askAboutNewOrder(): Promise<NewOrderAnswer> {
    const text = (key: string) => this.texts.getVariable(key);
    const answer = await this.alerts.askUser<NewOrderAnswer>({
      header: text('shop.cart.newOrderAlert.header'),
      buttons: [
        { text: text('shop.cart.newOrderAlert.newOrder'), handlerValue: 'new' },
        { text: text('shop.cart.newOrderAlert.continueOrder'), handlerValue: 'continue' },
        { text: text('global.cancelLabelVar1'), handlerValue: '', role: 'cancel' },
      ],
    });
    return answer ?? '';
  }

  // ── Before a product goes into the cart ──

  /**
   * Asks for what the order lacks. After that `isInvalidOrderParams`, `isExcludedInDelivery` and `isExcludedInTakeAway`
   * tell whether the product may go into the cart.
   */
  async prepareCartData(row: ProductRowToOrder, checksPlace = true): Promise<void> {
    if (!(await this.login())) return;
    // removes an address to which nobody delivers, so that the guest is asked for another
    await this.places.waitForDelivery();
    // When the buyer closes the sheet without a choice, nothing more is asked.
    if (await this.setupOrderType()) await this.setupAddress();
    if (checksPlace && !this.isInvalidOrderParams()) await this.checkIfAddressExistOnDelivery(row);
  }

  /**
   * Asks for the order type if it is missing; the only one on offer is taken without a question. Answers whether there
   * is one now.
   */
  async setupOrderType(): Promise<boolean> {
    const offered = this.cartStore.correctOrderTypes;
    const { type } = this.orderType;
    if (type && offered.some(({ code }) => code === type.code)) return true;
    if (type) this.orderType.clearType();
    if (offered.length === 1) {
      this.orderType.setType(offered[0]);
      return true;
    }
    if (this.org.isDantry) return true;
    if (!offered.length) {
      await this.alerts.alert('', ONLY_IN_CAFE);
      return false;
    }
    return (await this.openOrderParams()) === true && !!this.orderType.type;
  }

  /** Asks for the delivery address or the sale point that the type needs. */
  async setupAddress(): Promise<void> {
    const { type } = this.orderType;
    if (!type || type.isOrderInShop) return;
    await (type.isDelivery ? this.changeDeliveryAddress() : this.changeOrderSalePoint());
  }

  async changeDeliveryAddress(): Promise<void> {
    if (!(await this.login()) || this.hasDeliveryAddress) return;
    this.orderType.clearType();
    await this.openOrderParams();
  }

  async changeOrderSalePoint(): Promise<void> {
    if (this.isOrderSalePoint() && this.place.orderSalePoint?.id) return;
    if (this.org.isQuillet) {
      await this.openSalePointList();
      return;
    }
    this.orderType.clearType();
    await this.openOrderParams();
  }

  /**
   * Sees to it that the order has a sale point, and answers whether it may go on. One that the shop no longer has is
   * removed.
   */
  async setupOrderSalePoint(): Promise<boolean> {
    const { orderSalePoints } = this.shop;
    const chosen = this.place.orderSalePoint;
    if (chosen && this.salePoints.findSalePoint(chosen.id)) return true;
    if (chosen) this.place.clearOrderSalePoint();
    if (orderSalePoints.length === 1) {
      this.place.setOrderSalePoint(this.salePoints.findSalePoint(orderSalePoints[0].id));
      return true;
    }
    return !this.shop.is_address_on_first_step || this.openSalePointList();
  }

  async setupDeliveryPoint(): Promise<boolean> {
    if (this.appSettings.mainPageTypeCatalog || this.hasDeliveryAddress) return true;
    if (!(await this.login())) return false;
    const properties = { selectMode: true, isFromOrder: true };
    await this.nav.openModal('DeliveryAddressListModal', { cssClass: 'auto-height' }, properties);
    return this.hasDeliveryAddress;
  }

  /** When the order's place does not sell the product, offers take-away, or to choose type and place anew. */
  async checkIfAddressExistOnDelivery(row: ProductRowToOrder): Promise<void> {
    if (!this.isExcludedInDelivery(row)) {
      if (this.isExcludedInTakeAway(row)) await this.alertInTakeAway(row);
      return;
    }
    const wantsTakeAway =
      this.hasTakeAwayType() && (await this.ask('shop.order.addressIsNotInDeliveryZoneAlert'));
    if (wantsTakeAway === undefined) return;
    if (wantsTakeAway && (!(await this.openSalePointList()) || !this.isExcludedInTakeAway(row))) return;
    await this.alertInTakeAway(row);
  }

  /** Offers to choose type and place anew. */
  async alertInTakeAway(row: ProductRowToOrder): Promise<void> {
    if (!(await this.ask('shop.order.onlyInTakeAwayAlert'))) return;
    this.cartStore.clearTypeAndPlace();
    await this.prepareCartData(row);
  }

  /**
   * True when no sale point that sells the product delivers to the address. As long as the server has not said who
   * delivers there, this is false.
   */
  isExcludedInDelivery(row: ProductRowToOrder): boolean {
    if (!this.shop.is_salepoint_autodetecting || !this.orderType.isDelivery) return false;
    if (this.places.isServerUnknown) return false;
    const { deliverySalePointId } = this.place;
    return !deliverySalePointId || !isSoldAt(row, deliverySalePointId);
  }

  isExcludedInTakeAway(row: ProductRowToOrder): boolean {
    const { type } = this.orderType;
    const salePointId = this.place.orderSalePoint?.id;
    if (!this.shop.is_salepoint_autodetecting || !type || type.isDelivery || !salePointId) return false;
    return !isSoldAt(row, salePointId);
  }

  hasTakeAwayType(): boolean {
    return this.cartStore.correctOrderTypes.some(({ isDelivery }) => !isDelivery);
  }

  // ── What the order is ──

  /** The type or its place is missing. */
  isInvalidOrderParams(): boolean {
    return this.cartStore.isAddressEmpty;
  }

  isDelivery(type?: OrderType | null): boolean {
    return !!(type ?? this.orderType.type)?.isDelivery;
  }

  /** The current type needs a sale point. */
  isOrderSalePoint(): boolean {
    return !!this.orderType.type?.needSalePoint;
  }

  checkEmptyCart(): boolean {
    return this.orderCart.count === 0;
  }

  isCartEmpty(): boolean {
    return Object.keys(this.orderCart.products).length === 0;
  }

  // ── For the requests of the catalogue ──

  /**
   * The order's sale point, or its time when `onlySalePoint` is false. Not to be confused with
   * `CartCalculation.getOrderParams`, which gives both.
   */
  getOrderParams(onlySalePoint = true): CatalogueRequest {
    if (this.shop.delivery_type === 'interval') return {};
    const { requestParams } = this;
    return onlySalePoint
      ? { physical_sale_point_id: requestParams.physical_sale_point_id }
      : { order_time: requestParams.orderTimeOfMenus };
  }

  /** The showcase whose catalogue the guest sees. */
  getProdctShowCaseId(): string | null {
    return this.cartStore.showCaseId;
  }

  private get hasDeliveryAddress(): boolean {
    return this.orderType.isDelivery && !!this.place.deliveryAddressId;
  }

  private openOrderParams(): Promise<unknown> {
    return this.nav.openModal('OrderParamsModal', { cssClass: 'auto-height' }, { isSmall: true });
  }

  /**
   * Answers whether the guest has chosen where to collect the order. Until then a delivery stays one. The catalogue may
   * lie below: it hears of a change.
   */
  private async openSalePointList(): Promise<boolean> {
    const terms = this.menuTerms.now;
    await this.nav.openModal('OrderSalePointListModal', { cssClass: 'large-height' });
    if (terms !== this.menuTerms.now) this.dateTime.changeOrderParamsEvent$.next();
    return !this.orderType.isDelivery && !!this.place.orderSalePoint;
  }

  private ask(textKey: string): Promise<boolean | undefined> {
    return this.alerts.confirm({
      header: '',
      message: this.texts.getVariable(textKey),
      noText: this.texts.getVariable('global.cancelLabel'),
      yesText: this.texts.getVariable('global.yesLabel'),
    });
  }
}

/**
 * Whether the sale point sells the product: it is in the product's list, with no stock given or at least one unit. A
 * product without such a list is sold everywhere.
 */
function isSoldAt({ product }: ProductRowToOrder, salePointId: string): boolean {
  const places = product.allowed_physical_sale_points ?? [];
  const isInStock = (amount?: number | string | null) =>
    amount === undefined || amount === null || Number.parseInt(String(amount), 10) > 0;
  return !places.length || places.some(({ id, amount }) => id === salePointId && isInStock(amount));
}
