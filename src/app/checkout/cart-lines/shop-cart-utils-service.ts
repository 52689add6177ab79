import { computed, type DestroyRef, inject, Injectable, signal } from '@angular/core';
import { NavService } from '../../core/navigation';
import type { CartProductRecord } from '../../core/order-records';
import { LibraryFunctionService } from '../../core/product';
import { VariablesStateService } from '../../core/texts';
import { type CartItem, firstStepOf } from '../../order/cart';
import { CartStateService, OrderCartStateService } from '../../order/params';
import { type Present, PresentService } from '../../order/presents';
import { OrderService } from '../../order/set-up';
import { ShopCartService } from '../../order/shop-cart';
import { StrayTaps } from '../../ui/tap-pause';
import { modifiersText } from './modifiers-text';

/** A dish is easily put back. So whoever takes out several need not wait long between them. */
const NEXT_DISH_MS = 550;

/** What every view of the cart asks about a line, and does with it. */
@Injectable({ providedIn: 'root' })
export class ShopCartUtilsService {
  private readonly nav = inject(NavService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly texts = inject(VariablesStateService);
  private readonly cart = inject(ShopCartService);
  private readonly cartState = inject(CartStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly order = inject(OrderService);
  private readonly presents = inject(PresentService);
  private readonly strayTaps = inject(StrayTaps);

  private readonly isChanging = signal(false);

  constructor() {
    // Only the newest calculation ends the loading, by its answer or its failure.
    this.cartState.loading$.subscribe((isLoading) => {
      if (!isLoading) this.isChanging.set(false);
    });
  }

  /** False from a change of a quantity until the server has priced it: no line shows its price or count then. */
  get showCount(): boolean {
    return !this.isChanging();
  }

  get isCartEmpty(): boolean {
    return this.orderCart.count === 0;
  }

  isActive({ product }: CartItem): boolean {
    return product.is_active ?? true;
  }

  private readonly inactive = computed(() =>
    this.cart.prepareItemsForCart().filter((row) => !this.isActive(row)),
  );
  /** The names of what can't be had any more, presents included. */
  readonly soldOut = computed(() => namesOf(this.inactive()));

  /** Why the server refuses the cart, where nothing else says it: some servers write the reason as a warning. */
  readonly refusingWarnings = computed(() => {
    const { canOrder, errorMessages, warningMessages } = this.cartState.calcedCart;
    const isExplained = !!errorMessages?.length || this.soldOut().length > 0;
    return canOrder === false && !isExplained ? (warningMessages ?? []) : [];
  });

  /** Asks the guest to take these out. Their lines may stand far from the button that they hold back. */
  soldOutNote(names = this.soldOut()): string[] {
    const rows = this.inactive().filter(({ product }) => names.includes(product.name));
    const gifts = namesOf(rows.filter((row) => row.is_promotional));
    const others = namesOf(rows.filter((row) => !row.is_promotional));
    return [
      ...(others.length ? [`Уберите из корзины то, что закончилось: ${others.join(', ')}.`] : []),
      // No guest can take it out by itself.
      ...(gifts.length
        ? [`Подарок по промокоду закончился: ${gifts.join(', ')}. Уберите промокод в корзине.`]
        : []),
    ];
  }

  /** Whether the order's café sells it, or the kitchen that serves the order's address. True while there is neither. */
  isSoldHere(line: { product: CartProductRecord }): boolean {
    const { order } = this;
    return (
      order.isInvalidOrderParams() || !(order.isExcludedInDelivery(line) || order.isExcludedInTakeAway(line))
    );
  }

  hasError({ product }: CartItem): boolean {
    return product.has_error ?? true;
  }

  getErrorMessage({ product }: CartItem): string {
    return product.error_message ?? '';
  }

  getModifiers(item: CartItem): string {
    const chosen = modifiersText(item);
    return chosen && `${this.texts.getVariable('showCartPage.modifierLabel')} ${chosen}.`;
  }

  /** A set meal is not changed in the cart. */
  canOpen(item: CartItem): boolean {
    return !this.functions.checkKit(item);
  }

  async goToProduct(item: CartItem): Promise<void> {
    if (!this.canOpen(item)) return;
    const inputs = { product: item.product, fromCart: true };
    await this.nav.openModal('ShopProductViewModal', { cssClass: 'auto-height' }, inputs);
  }

  increaseItemCount({ product, feature }: CartItem): void {
    this.cart.handleAddItem({ product, feature });
    this.recalculate();
  }

  /** Whether one step less takes the product out. */
  isLast({ product, count }: CartItem): boolean {
    return count <= firstStepOf(product);
  }

  decreaseItemCount(item: CartItem): void {
    if (this.isLast(item)) this.strayTaps.start(NEXT_DISH_MS); // the next line comes into the place of this one
    this.cart.remove({ product: item.product, feature: item.feature, fromCartCount: item });
    this.recalculate();
  }

  calculateProduct({ action, product }: { action: 'add' | 'remove'; product: CartItem }): void {
    if (action === 'add') this.increaseItemCount(product);
    else this.decreaseItemCount(product);
  }

  /** Takes one unit of the present's product out. A product that the menu no longer has stays. */
  async removePresent({ id }: Present, owner: DestroyRef): Promise<void> {
    this.isChanging.set(true);
    const forgetOwner = owner.onDestroy(() => this.settle()); // once the owner has gone, the lookup below never settles
    const fromCartPresent = this.cart.countProduct(id) > this.presents.getCountPresentInFullList(id, true);
    const found = await this.functions.getProductFromProductId(owner, id);
    forgetOwner();
    if (!found) return this.settle();
    this.cart.remove({ product: found, fromCartCount: false, fromCartPresent });
    this.recalculate(false);
  }

  goToShop(): void {
    void this.nav.shop();
  }

  goToShopOrder(): void {
    void this.nav.shopOrder();
  }

  private recalculate(fromRows = true): void {
    void this.cart.remoteCalcCart(fromRows);
    this.settle();
  }

  private settle(): void {
    this.isChanging.set(this.cartState.loading);
  }
}

function namesOf(rows: CartItem[]): string[] {
  return [...new Set(rows.map(({ product }) => product.name))];
}
