import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import type { ApiReply } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { CartStateService, OrderCartStateService } from '../../order/params';
import { ShopCartService } from '../../order/shop-cart';
import { ShopCartUtilsService } from '../cart-lines/shop-cart-utils-service';
import { MoneyPipe } from './money-pipe';

const REFUSED_WITHOUT_REASON =
  'Кафе не принимает такой заказ. Измените его или позвоните в кафе: там подскажут, в чём дело.';

/**
 * The button that leads on, with what is to pay, and above it whatever holds the order back. It waits for a calculation
 * that allows the order; where that got no answer, the buyer can ask again.
 */
@Component({
  selector: 'app-checkout-footer',
  imports: [MoneyPipe, VarTextPipe],
  template: `
    <div class="reasons">
      @for (text of reasons(); track $index) {
        <p class="notice bad" role="alert">
          <i class="app-icon-alert" style="--size: 22px" aria-hidden="true"></i>{{ text }}
        </p>
      }
    </div>
    @if (isUnpriced()) {
      <button type="button" class="button main" (click)="retry.emit()">
        {{ 'errorPageOffline.tryAgain' | var_text }}
      </button>
    } @else {
      <button
        type="button"
        class="button main"
        [class.ends]="hasAmount() && !narrow()"
        [class.narrow]="narrow()"
        [disabled]="disabled() || lines.soldOut().length > 0 || !canPlaceOrder()"
        (click)="proceed.emit()"
      >
        @if (hasAmount()) {
          <i class="app-icon-bag" style="--size: 22px" aria-hidden="true"></i>
        }
        <span data-action="place-order">{{ 'shop.cart.checkoutLabel' | var_text }}</span>
        @if (hasAmount()) {
          <span class="amount">{{ cartState.calcedCart.paymentAmount | money }}</span>
        }
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* many or long ones leave room for the page, and fade where they go on */
    .reasons:not(:empty) {
      display: grid;
      gap: var(--s2);
      overflow: auto;
      max-height: 45vh;
      padding-bottom: var(--s5);
      mask: linear-gradient(to top, transparent var(--s2), #000 var(--s5));
    }
    .notice {
      overflow-wrap: anywhere;
    }
    .button.narrow {
      max-width: 300px;
      margin-inline: auto;
    }
    .amount {
      white-space: nowrap;
    }
  `,
  host: { class: 'foot' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutFooterComponent {
  /** What stands against the order. */
  readonly errors = input<readonly string[] | null>();
  /** The page holds the order back, whatever the calculation says. */
  readonly disabled = input(false);
  /** The page has yet to ask for its calculation. */
  readonly preparing = input(false);
  readonly hasAmount = input(true);
  readonly narrow = input(false);
  readonly proceed = output();
  readonly retry = output();

  private readonly cart = inject(ShopCartService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly texts = inject(VariablesStateService);
  protected readonly cartState = inject(CartStateService);
  protected readonly lines = inject(ShopCartUtilsService);

  private readonly isWaiting = computed(() => this.preparing() || this.cartState.loading);
  protected readonly canPlaceOrder = computed(
    () => !this.isWaiting() && !!this.cartState.calcedCart.canOrder && !this.cartState.loadingOrder,
  );
  /** No calculation has said either yes or no. */
  protected readonly isUnpriced = computed(() => {
    const { canOrder, errorMessages } = this.cartState.calcedCart;
    const hasVerdict = (canOrder !== undefined && canOrder !== null) || !!errorMessages?.length;
    return !this.isWaiting() && this.orderCart.count > 0 && !hasVerdict;
  });
  /** Some are named by the server's errors, others only marked in their lines. */
  private readonly unnamed = computed(() => {
    const errors = this.errors() ?? [];
    return this.lines.soldOut().filter((name) => !errors.some((text) => text.includes(name)));
  });
  protected readonly reasons = computed(() => {
    const { lines } = this;
    const reasons = [
      ...(this.errors() ?? []),
      ...lines.refusingWarnings(),
      ...lines.soldOutNote(this.unnamed()),
    ];
    const failure = this.cart.calculationFailure() as ApiReply | undefined;
    if (this.isUnpriced())
      reasons.push(failure?.error_description ?? this.texts.getVariable('global.baseErrorText'));
    else if (this.cartState.calcedCart.canOrder === false && !reasons.length)
      reasons.push(REFUSED_WITHOUT_REASON);
    return reasons;
  });
}
