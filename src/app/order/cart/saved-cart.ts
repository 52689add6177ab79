import { DOCUMENT, effect, inject, Injectable, Injector, untracked } from '@angular/core';
import { AuthService } from '../../core/identity';
import type { Cart, CartProduct } from '../../core/order-records';
import { SettingsService } from '../../core/storage';
import { Store } from '../../core/store';
import { CartParamsRestore } from '../params/cart-params-restore';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTelling } from '../telling/order-telling';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { modifierPricesOf } from './cart-reply';
import { CartReports } from './cart-reports';
import { sumCart } from './cart-sums';
import { ModifierPriceList } from './modifier-price-list';
import { withoutOrdered } from './ordered-lines';

const PAUSE_MS = 300;
/** The screen stands still while so many lines are written, so that waits longer for the next tap. */
const LONG_CART = { lines: 30, pauseMs: 2000 };
const NO_PRODUCTS = { products: {}, count: 0, sum: 0 };
/** After so long without a touch an order without dishes is given up. */
const GIVEN_UP_MS = 3 * 60 * 60_000;

/** The copy of the cart on the device, with the order parameters in it. */
@Injectable({ providedIn: 'root' })
export class SavedCart {
  private readonly injector = inject(Injector);
  private readonly page = inject(DOCUMENT);
  private readonly auth = inject(AuthService);
  private readonly settings = inject(SettingsService);
  private readonly states = inject(Store);
  private readonly telling = inject(OrderTelling);
  private readonly cartStore = inject(CartStore);
  private readonly params = inject(CartParamsRestore);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly prices = inject(ModifierPriceList);
  private readonly reports = inject(CartReports);
  private readonly shop = inject(ShopSettingsStore);

  /** What is left in a cart that the shop hides now. Nobody can order it, but it is there when the cart is shown again. */
  private hidden?: Partial<Cart>;
  private hadBuyer = false;
  private isOrdered = false;

  /** Brings back the saved cart, and then what the server keeps of the order. If there is a cart already, it stays. */
  async load(): Promise<void> {
    if (this.orderCart.cart) return this.saveChanges();
    const cart = this.read();
    for (const { product } of Object.values(cart.products)) this.prices.save(modifierPricesOf(product));
    const takeKept = this.states.batch(() => this.restore(cart));
    this.clearGivenUp();
    this.reports.content(cart);
    this.saveChanges();
    await this.telling.begin(takeKept);
  }

  /**
   * Writes the cart when the guest has stopped tapping: writing it with each tap would delay the next one. What changes
   * out of sight, such as by a late answer, never replaces what the guest has chosen in another tab meanwhile.
   */
  save(): void {
    if (this.page.hidden) {
      void this.settings.fromOtherTab('cart').then((other) => other === undefined && this.saveNow());
      return;
    }
    if (!this.mayWrite()) return;
    const isLong = Object.keys(this.orderCart.products).length > LONG_CART.lines;
    this.settings.setSoon('cart', () => this.text(), isLong ? LONG_CART.pauseMs : PAUSE_MS);
    const now = String(Date.now());
    this.settings.setSoon('cartTouchedAt', () => now, PAUSE_MS);
  }

  /** For what must be known even if the app ends at this moment. */
  saveNow(): void {
    if (this.mayWrite()) this.settings.set('cart', this.text());
  }

  /**
   * The order has been placed. Its dishes leave the copy on the device at once, while the screens still show them until
   * `finish` has cleared the cart. So a guest who closes the app now does not find the same order in the cart.
   */
  async asOrdered(finish: () => Promise<void>): Promise<void> {
    this.isOrdered = true;
    this.saveNow();
    try {
      await finish();
    } finally {
      this.isOrdered = false;
    }
  }

  /** Takes over the cart that another tab of the browser has saved. True when it is another cart than before. */
  async catchUp(): Promise<boolean> {
    if (this.isOrdered || !(await this.settings.catchUp('cart'))) return false;
    this.telling.forget();
    const cart = this.read();
    const isFilled = [cart, this.orderCart].some(({ products }) => Object.keys(products).length);
    if (!isFilled) return false;
    this.states.batch(() => {
      this.cartStore.clearTypeAndPlace();
      this.place.setCityId(cart.params?.cityId ?? this.place.cityId);
      this.restore(cart);
    });
    this.reports.content(cart);
    return true;
  }

  /** The next order may be tomorrow's. Call it when this tab knows the cart of the others, which it would write over. */
  clearGivenUp(): void {
    const touchedAt = Number(this.settings.get('cartTouchedAt'));
    if (!this.orderCart.count && Date.now() - touchedAt > GIVEN_UP_MS) this.cartStore.clearSpent();
  }

  /**
   * From now on each change of the cart or of an order parameter is saved. Changes that come together are written once.
   */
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
        untracked(() => this.save());
      },
      { injector },
    );
  }

  private restore(cart: Cart): ReturnType<CartParamsRestore['loadCartParams']> {
    this.orderCart.setCart(cart);
    return this.params.loadCartParams(cart.params, !!(cart.count || this.hidden?.count));
  }

  private read(): Cart {
    const saved = readCart(this.settings.get('cart'));
    if (!this.shop.hide_mobile_app_cart) return saved;
    const { params, ...hidden } = saved;
    this.hidden = hidden;
    return { ...NO_PRODUCTS, params };
  }

  private text(): string {
    const { cart } = this.orderCart;
    if (!this.isOrdered || !cart) return JSON.stringify(cart && { ...cart, ...this.hidden });
    const products = withoutOrdered(cart);
    const hasMore = Object.keys(products).length > 0;
    const sent = hasMore || !cart.count ? cart.orderedParams : undefined; // the next order has begun, or not
    const params = this.cartStore.paramsAfter(sent, hasMore);
    return JSON.stringify(sumCart({ ...NO_PRODUCTS, products, params }, this.prices.modifiersDataInfo));
  }

  /**
   * False after a logout. It has removed the buyer's cart, and until the page is loaded anew nothing may write it
   * again.
   */
  private mayWrite(): boolean {
    const isLogged = this.auth.isLogged();
    if (this.hadBuyer && !isLogged) return false;
    this.hadBuyer = isLogged;
    return true;
  }
}

/** A stored cart counts as none when it, or one of its lines, cannot be read. */
function readCart(text: string | null): Cart {
  try {
    const cart = JSON.parse(text ?? 'null') as Cart | null;
    if (isRecord(cart?.products) && Object.values(cart.products).every(isLine)) return cart;
  } catch (error) {
    console.warn('The stored cart cannot be read', error);
  }
  return NO_PRODUCTS;
}

function isLine(line: Partial<CartProduct> | null): boolean {
  if (!isRecord(line?.product) || !isRecord(line.features)) return false;
  return Object.values(line.features).every((variant) => isRecord(variant?.feature));
}

function isRecord(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
