import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { lookAgain } from '../../core/look-again';
import { NavService } from '../../core/navigation';
import { VarTextPipe } from '../../core/texts';
import { FIRST_SCREEN } from '../../shell/start';
import { CartCalculation } from '../cart/cart-calculation';
import { roundTo2 } from '../cart/cart-numbers';
import { ProductGate } from '../gate/product-gate';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { PresentService, presentsWorth } from '../presents';
import { MobileOrderService } from '../table';

const REFRESH_FREQUENCY_MS = 100;
const REFRESH_COUNT = 10;

/** Leads to the cart, and counts up or down to its new sum. It floats above the end of a page's content:
 * `<app-shop-cart-button footer />`. It hides while the cart is empty. */
@Component({
  selector: 'app-shop-cart-button',
  imports: [VarTextPipe],
  template: `
    @if (displaySum() || isFree()) {
      <div class="float">
        <button type="button" class="button main ends" (click)="goToCart()">
          <i class="app-icon-bag" style="--size: 22px" aria-hidden="true"></i>
          <span data-action="place-order">{{ 'shop.cart.checkoutLabel' | var_text }}</span>
          <span>{{ displaySum() }} {{ 'global.currencySign' | var_text }}</span>
        </button>
      </div>
    }
  `,
  styleUrl: './shop-cart-button-component.css',
  host: {
    '[class.container-bottom]': 'keyboardShowing()',
    '(window:keyboardWillShow)': 'keyboardShowing.set(true)',
    '(window:keyboardWillHide)': 'keyboardShowing.set(false)',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopCartButtonComponent {
  /** The guest is typing in the page's search: a tap only closes the keyboard. */
  readonly isSearchFocus = input(false);

  private readonly nav = inject(NavService);
  private readonly calculation = inject(CartCalculation);
  private readonly cartState = inject(CartStateService);
  private readonly cartStore = inject(CartStore);
  private readonly gate = inject(ProductGate);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly presents = inject(PresentService);
  private readonly tables = inject(MobileOrderService);

  /** What is to be paid, as in the cart: the server's sum, or the device's own until the server has priced the cart. */
  private readonly sum = computed(() => {
    const { cart, sum } = this.orderCart;
    const { paymentAmount } = this.cartState.calcedCart;
    return sum && (paymentAmount || (cart?.amount ?? this.withoutPresents(sum)));
  });
  /** There is nothing but presents in the cart. */
  protected readonly isFree = computed(() => !!this.orderCart.sum && !this.sum());
  protected readonly displaySum = signal(this.sum());
  protected readonly keyboardShowing = signal(false);
  private intervalID?: ReturnType<typeof setInterval>;

  constructor() {
    effect(() => {
      const sum = this.sum();
      untracked(() => this.runAnimation(sum));
    });
    inject(DestroyRef).onDestroy(() => clearInterval(this.intervalID));
    // A cart that was left may cost another sum by now.
    void inject(FIRST_SCREEN).then(() => {
      const isPriced = this.cartState.loading || Object.keys(this.cartState.calcedCart).length > 0;
      if (!isPriced) void this.calculation.priceAgain();
    });
    lookAgain(() => this.calculation.priceAgain(), { comesWithPage: true });
  }

  protected async goToCart(): Promise<void> {
    if (this.isSearchFocus() || !(await this.tables.isAllowToPay())) return;
    if (!this.cartStore.isAddressEmpty || (await this.gate.completeOrder())) await this.nav.shopCart();
  }

  /** The device's own sum has the presents at their full price. */
  private withoutPresents(sum: number): number {
    const { presentsInCart } = this.presents;
    const lines = Object.values(this.orderCart.products);
    const worths = lines.map((line) => Math.min(presentsWorth(presentsInCart, line.product), line.sum));
    return roundTo2(worths.reduce((rest, worth) => rest - worth, sum));
  }

  private runAnimation(sum: number): void {
    clearInterval(this.intervalID);
    const difference = Math.round(sum - this.displaySum());
    if (!difference) {
      this.displaySum.set(sum);
      return;
    }
    const step = Math.sign(difference) * Math.max(Math.abs(difference) / REFRESH_COUNT, 1);
    this.intervalID = setInterval(() => {
      const next = Math.round(this.displaySum() + step);
      const hasArrived = step > 0 ? next >= sum : next <= sum;
      this.displaySum.set(hasArrived ? sum : next);
      if (hasArrived) clearInterval(this.intervalID);
    }, REFRESH_FREQUENCY_MS);
  }
}
