import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import type { CartKit, CartModifiers, CartProductRecord } from '../../core/order-records';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { cartKeyOf, stepOf, toNumber } from '../../order/cart';
import { ShopCartService } from '../../order/shop-cart';
import { QuantityIncrementerComponent } from '../../ui/quantity';
import { ProductUnitsService } from '../units/product-units-service';
import { startCount } from './product-count';

const MOST_STEPS = 99;

/** How much of a product the guest wants, and the button with what that costs. */
@Component({
  selector: 'app-checkout-bar',
  imports: [QuantityIncrementerComponent, VarTextPipe],
  template: `
    @let isFixed = !!product().is_promotional;
    <app-quantity-incrementer
      class="tall"
      [value]="currentCounter()"
      [step]="step()"
      [max]="most()"
      [text]="countText()"
      [incrementDisabled]="isFixed || currentCounter() + step() > most()"
      [decrementDisabled]="isFixed"
      (increment)="incCounter($event)"
      (decrement)="decCounter($event)"
    />
    <button
      type="button"
      class="button main"
      data-action="place-product-to-cart"
      data-location="product-modal"
      [disabled]="!currentCounter()"
      (click)="order.emit(currentCounter())"
    >
      <span>
        {{ label() }}<b>{{ price() }}&nbsp;{{ 'global.currencySign' | var_text }}</b>
      </span>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--s2);
    }
    app-quantity-incrementer {
      flex: none;
      white-space: nowrap;
    }
    .button.main {
      padding: 0 var(--s2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutBarComponent {
  readonly product = input.required<CartProductRecord>();
  readonly modifiers = input.required<CartModifiers>();
  readonly kit = input<CartKit>();
  /** The whole count that the cart shall hold. */
  readonly order = output<number>();

  private readonly cart = inject(ShopCartService);
  private readonly texts = inject(VariablesStateService);
  private readonly units = inject(ProductUnitsService);

  private readonly inCart = computed(() => this.cart.countProduct(cartKeyOf(this.product())));
  /** The cart has one line for each dish: what is chosen here changes all units of it. */
  protected readonly label = computed(() =>
    this.inCart() && !this.product().is_promotional
      ? `${this.texts.getVariable('global.changeLabel')} в корзине: `
      : `${this.texts.getVariable('shop.cart.placeToCartLabel')}\u00a0`,
  );
  /** Begins anew when the cart's count changes: the guest may buy more of it beside another product. */
  protected readonly currentCounter = linkedSignal(() => startCount(this.product(), this.inCart()));
  protected readonly most = computed(() => {
    const most = MOST_STEPS * Math.max(this.step(), 1); // goods may be counted in grams, 50 at a time
    return startCount(this.product(), this.inCart()) > most ? Infinity : most;
  });
  private readonly least = computed(() => toNumber(this.product().quantity_min));
  protected readonly step = computed(() => stepOf(this.product()));
  /** The quantity with its unit, worded as on the product's card. */
  protected readonly countText = computed(() => this.units.amountOf(this.product(), this.currentCounter()));
  protected readonly price = computed(() => {
    const [product, count] = [this.product(), this.currentCounter()];
    return this.cart.costOf({ product, count, modifiers: this.modifiers(), kit: this.kit() });
  });

  /** The count never rests between 0 and the least quantity. */
  protected incCounter(value: number): void {
    this.currentCounter.set(Math.max(value, this.least()));
  }

  protected decCounter(value: number): void {
    this.currentCounter.set(value < this.least() ? 0 : value);
  }
}
