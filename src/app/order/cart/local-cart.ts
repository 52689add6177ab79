import { effect, inject, Injector, untracked } from '@angular/core';
import { AuthService } from '../../core/identity';
import type {
  Cart,
  CartKitGroup,
  CartModifiers,
  CartProduct,
  CartProductRecord,
  Cutlery,
} from '../../core/order-records';
import { getDefaultFeature } from '../../core/product';
import { OrderType } from '../../core/platform';
import { type ProductFeature, type ServerState, StatefullService } from '../../core/server';
import { InitializableService } from '../../core/start';
import { SettingsService } from '../../core/storage';
import { Store } from '../../core/store';
import { MetricaService } from '../../shell/analytics';
import { EcomGoalCode, WexorService } from '../../shell/events';
import { DeliveryOverrideService } from '../override/delivery-override-service';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { OrderParamsUserInfoStateService } from '../params/order-params-user-info-state-service';
import { OrderTypeStateService } from '../params/order-type-state-service';
import { PresentService } from '../presents/present-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { type AddCartItem, cartKeyOf, type CartProducts, type RemoveCartItem } from './cart';
import { addUnits, removeUnits } from './cart-lines';
import { modifierPricesOf } from './cart-reply';
import { type ModifierPrices, modifiersSum, sumCart, toNumber } from './cart-sums';

const CART_KEY = 'cart';

export interface RemoveFromCart extends RemoveCartItem {
  /** The row of the cart page from which the unit is taken: while units of it stay, its present stays too. */
  fromCartCount?: { count: number } | false;
  fromCartPresent?: boolean;
}

/** The cart on the device: its units and sums, its copy in the settings, and what is reported about it. */
export abstract class LocalCart extends InitializableService {
  private readonly injector = inject(Injector);
  protected readonly auth = inject(AuthService);
  protected readonly states = inject(Store);
  protected readonly serverState = inject(StatefullService);
  protected readonly metrica = inject(MetricaService);
  protected readonly wexor = inject(WexorService);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly override = inject(DeliveryOverrideService);
  protected readonly cartStore = inject(CartStore);
  protected readonly cartState = inject(CartStateService);
  protected readonly orderCart = inject(OrderCartStateService);
  protected readonly orderType = inject(OrderTypeStateService);
  protected readonly userInfo = inject(OrderParamsUserInfoStateService);
  protected readonly presents = inject(PresentService);
  private readonly settings = inject(SettingsService);

  private hadBuyer = false;
  private readonly modifiersDataInfo: Record<string, ModifierPrices[string]> = {};

  constructor() {
    super([inject(SettingsService)]);
  }

  // ── Start ──

  init(): Promise<void> {
    return this.loadCart();
  }

  /** Brings back the saved cart with the order parameters in it. A cart that is there already stays. */
  async loadCart(): Promise<void> {
    if (!this.orderCart.cart) {
      // Taken before the server is asked: from then on the parameters in the store are not the saved ones.
      const cart = readCart(this.settings.get(CART_KEY));
      for (const { product } of Object.values(cart.products))
        this.saveModifiersDataInfo(modifierPricesOf(product));
      this.orderCart.setCart(cart);
      this.setCartDataToWexor(cart);
      const kept = await this.serverState.get().catch(() => null);
      this.states.batch(() => {
        this.takeTypeOfShowCase(kept);
        this.cartStore.loadCartParams(cart.params, kept);
      });
    }
    this.saveChanges();
  }

  /** One brand has the type decided by the showcase; one that stands for no type leaves it open. */
  private takeTypeOfShowCase(kept: ServerState | null): void {
    if (!this.override.isNeedOverride || !kept?.showcase_id) return;
    try {
      this.orderType.setType(new OrderType(...this.shop.getDeliveryOverrideTypeItems(kept.showcase_id)));
    } catch (error) {
      console.warn(error);
    }
  }

  /** From now on every change of the cart or of an order parameter is saved, once for all changes of a turn. */
  private saveChanges(): void {
    const { injector } = this;
    effect(
      () => {
        const params = this.cartStore.cartParams;
        if (this.orderCart.cart?.params !== params) untracked(() => this.orderCart.setParams(params));
      },
      { injector },
    );
    effect(
      () => {
        void this.orderCart.cart;
        untracked(() => this.saveCart());
      },
      { injector },
    );
  }

  /** A large cart takes longer to write than a tap may last, so it is written when the taps pause. */
  saveCart(): void {
    // Logging out removes the buyer's cart and ends in a reload: until then nothing may bring it back.
    const isLogged = this.auth.isLogged();
    if (this.hadBuyer && !isLogged) return;
    this.hadBuyer = isLogged;
    this.settings.setSoon(CART_KEY, () => JSON.stringify(this.orderCart.cart));
  }

  // ── Reading ──

  /** A copy that may be changed. */
  getCart(): Cart | null {
    return structuredClone(this.orderCart.cart);
  }

  /** The units under a cart key: a product id, followed by "promo" for a promotional product. */
  countProduct(cartKey: string): number {
    return this.line(cartKey)?.count ?? 0;
  }

  countFeature(cartKey: string, featureId: string): number {
    return this.line(cartKey)?.features[featureId]?.count ?? 0;
  }

  getDefaultFeature(product: Pick<CartProductRecord, 'features'>): ProductFeature {
    return getDefaultFeature(product);
  }

  getModifiersForProductId(cartKey: string): CartModifiers | null {
    return this.line(cartKey)?.modifiers ?? null;
  }

  getModifiersForForKitItemByProductId(
    cartKey: string,
    kitGroupId: string,
  ): CartKitGroup['modifiers'] | null {
    return this.line(cartKey)?.kit?.groups?.[kitGroupId]?.modifiers ?? null;
  }

  /** The price of the chosen modifiers for one unit. */
  calcModifiersPrice(modifiers: CartModifiers = {}): number {
    return modifiersSum(modifiers, this.modifiersDataInfo);
  }

  getPriceWithModifiers(cartKey: string): number {
    const line = this.line(cartKey);
    return toNumber(line?.product.price) + this.calcModifiersPrice(line?.modifiers);
  }

  /** Prices by modifier id; later ones replace earlier ones. */
  saveModifiersDataInfo(prices: ModifierPrices): void {
    Object.assign(this.modifiersDataInfo, prices);
  }

  // ── Changing ──

  /** Adds units and reports it to the analytics SDK. */
  handleAddItem(item: AddCartItem): void {
    void this.metrica.addCartItem(item.product.id, item.product.name);
    this.add(item);
  }

  add(item: AddCartItem): void {
    if (item.fromCart) this.presents.takeUnits(item);
    this.changeProducts((products) => this.addTo(products, item));
  }

  remove({ fromCartCount, fromCartPresent, ...item }: RemoveFromCart): void {
    void this.metrica.removeCartItem(item.product.id, item.product.name);
    const isPresentLeft = !!fromCartCount && fromCartCount.count >= 1;
    if (!fromCartPresent && !isPresentLeft) this.presents.addToLocalPresentList(item.product);
    this.changeProducts((products) => removeUnits(products, item));
  }

  /** Replaces the modifiers of a line that has some. */
  setModifiersForProductId(cartKey: string, modifiers: CartModifiers): void {
    if (this.line(cartKey)?.modifiers) this.changeLine(cartKey, (line) => ({ ...line, modifiers }));
  }

  /** Replaces what is chosen for a set meal. A plain product has no groups and gets no kit. */
  setKitGroupsForProductId(cartKey: string, groups: Record<string, CartKitGroup>): void {
    const line = this.line(cartKey);
    if (!line || (!line.kit && !Object.keys(groups).length)) return;
    this.changeLine(cartKey, (old) => ({
      ...old,
      kit: { groups },
      product: { ...old.product, kit_info: undefined }, // the earlier choice, as the server last heard it
    }));
  }

  /** Replaces what is given of the modifiers and their description. Promotional lines stay as they are. */
  handleUpdateMetrics(item: Pick<AddCartItem, 'product' | 'modifiers' | 'modifiersDescription'>): void {
    const { product, modifiers, modifiersDescription } = item;
    if (product.is_promotional || !this.line(product.id)) return this.recalcCart();
    this.changeLine(product.id, (line) => ({
      ...line,
      ...(modifiers && { modifiers }),
      ...(modifiersDescription !== undefined && { modifiers_description: modifiersDescription }),
    }));
  }

  /** Sums the cart anew. */
  recalcCart(): void {
    this.changeProducts((products) => products);
  }

  /** `keepsPlace`: the order type, the sale point and the delivery address stay. */
  clear(keepsPlace = false): Promise<void> {
    this.states.batch(() => {
      this.cartStore.clear(keepsPlace);
      this.clearProducts();
    });
    return Promise.resolve();
  }

  /** Empties the cart; the order parameters stay. */
  clearProducts(): void {
    for (const { product } of Object.values(this.orderCart.products)) {
      void this.metrica.removeCartItem(product.id, product.name);
    }
    this.setCart({ products: {}, count: 0, sum: 0, params: this.orderCart.cart?.params });
  }

  increasePersons(): void {
    this.userInfo.setPersons(this.userInfo.getPersons() + 1);
  }

  decreasePersons(): void {
    this.userInfo.setPersons(Math.max(this.userInfo.getPersons() - 1, 1));
  }

  applyCutlery(cutlery: Cutlery): void {
    this.userInfo.setCutlery(cutlery);
  }

  /** Tells the marketing events service what is in the cart. */
  setCartDataToWexor({ products, sum, count }: Cart): void {
    this.wexor.dispatchEvent('client_event', {
      payload: { code: 'cart.state', payload: { sum, items_count: count } },
    });
    this.wexor.getEvents().cartState({
      sum,
      discount: this.cartState.calcedCart.discountKorvala ?? 0,
      currency: 'RUB',
      items: this.toEcomItems(products),
    });
  }

  protected toEcomItems(products: CartProducts) {
    return Object.values(products).map(({ product, count }) => ({
      item_id: product.external_id ?? null,
      item_name: product.name,
      price: product.price,
      quantity: Math.abs(count),
    }));
  }

  /** Puts units into the lines; a line that this opens is reported as a goal. */
  protected addTo(products: CartProducts, item: AddCartItem): CartProducts {
    const { product } = item;
    this.saveModifiersDataInfo(modifierPricesOf(product));
    if (product.is_promotional || !products[cartKeyOf(product)]) {
      this.wexor.getEvents().goal(EcomGoalCode.AddProductToCart, {
        item_id: product.id,
        item_name: product.name,
        item_price_unit: product.price_unit,
        item_price: product.price,
        item_type: product.type,
      });
    }
    return addUnits(products, item);
  }

  protected changeProducts(change: (products: CartProducts) => CartProducts): void {
    const cart = this.orderCart.cart ?? { products: {}, count: 0, sum: 0 };
    this.setCart(sumCart({ ...cart, products: change(cart.products) }, this.modifiersDataInfo));
  }

  private changeLine(cartKey: string, change: (line: CartProduct) => CartProduct): void {
    this.changeProducts((products) => ({ ...products, [cartKey]: change(products[cartKey]) }));
  }

  private setCart(cart: Cart): void {
    this.orderCart.setCart(cart);
    this.setCartDataToWexor(cart);
  }

  private line(cartKey: string): CartProduct | undefined {
    return this.orderCart.products[cartKey];
  }
}

/** A stored cart that cannot be read counts as none. */
function readCart(text: string | null): Cart {
  try {
    const cart = JSON.parse(text ?? 'null') as Cart | null;
    if (typeof cart?.products === 'object' && cart.products) return cart;
  } catch (error) {
    console.warn('The stored cart cannot be read', error);
  }
  return { products: {}, count: 0, sum: 0 };
}
