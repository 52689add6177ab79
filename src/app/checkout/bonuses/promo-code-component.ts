import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { CalcedCart } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { CartStateService, OrderCartStateService } from '../../order/params';
import { ShopCartService } from '../../order/shop-cart';
import { promoCodeResult } from './promo-code-result';

const NOTES = {
  applied: 'shop.cart.bonuses.promocodeAppliedLabel',
  invalid: 'shop.cart.bonuses.promocodeInvalidMessage',
  termsNotMet: 'shop.cart.bonuses.promocodeInvalidByTermsMessage',
};

/** Takes a promo code for the order, and says what the server has made of it. */
@Component({
  selector: 'app-promo-code',
  imports: [VarTextPipe],
  template: `
    @let title = 'shop.cart.bonuses.promocodeTitle' | var_text;
    <div class="label">
      <b>{{ title }}</b>
    </div>
    <form
      class="field"
      [class.bonuses-input__success]="result() === 'applied'"
      [class.bonuses-input__invalid]="isRefused()"
      (submit)="$event.preventDefault(); editPromocode(field)"
    >
      <input
        #field
        maxlength="20"
        autocomplete="off"
        autocorrect="off"
        spellcheck="false"
        enterkeyhint="done"
        [attr.aria-label]="title"
        [attr.aria-invalid]="isRefused()"
        [placeholder]="'shop.cart.bonuses.inputPromocodePlaceholder' | var_text"
        [value]="cartState.promocode || draft()"
        (input)="changePromocodeBonusText(field.value)"
      />
      @if (!cartState.promocode) {
        <button type="submit" class="do">{{ 'global.applyLabel' | var_text }}</button>
      } @else if (isAnswered()) {
        <button
          type="button"
          class="icon-button"
          aria-label="Убрать промокод"
          (click)="clearPromocodeBonus()"
        >
          <i class="app-icon-close" style="--size: 20px" aria-hidden="true"></i>
        </button>
      } @else {
        <span class="pending"></span>
      }
    </form>
    @if (result(); as result) {
      <p class="small" role="status" [class]="isRefused() ? 'wrong' : 'applied'">
        {{ notes[result] | var_text }}
      </p>
    }
  `,
  styleUrls: ['./bonus-field.css', '../sums/pending.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PromoCodeComponent {
  private readonly cart = inject(ShopCartService);
  private readonly orderCart = inject(OrderCartStateService);
  protected readonly cartState = inject(CartStateService);

  /** What is typed and not submitted. A submitted code is the order's. */
  protected readonly draft = signal('');
  /** The calculation in force when the code was submitted: any later one is the server's answer to it. */
  private readonly before = signal<CalcedCart | null>(null);
  protected readonly isAnswered = computed(
    () => !!this.cartState.promocode && this.cartState.calcedCart !== this.before(),
  );
  protected readonly result = computed(() =>
    this.isAnswered() ? promoCodeResult(this.cartState.calcedCart) : null,
  );
  protected readonly isRefused = computed(() => !!this.result() && this.result() !== 'applied');
  protected readonly notes = NOTES;

  protected editPromocode(field: HTMLInputElement): void {
    if (this.cartState.promocode) return;
    field.value = field.value.trim();
    this.draft.set('');
    if (field.value) this.setPromocode(field.value);
  }

  /** Editing a submitted code takes it back. */
  protected changePromocodeBonusText(text: string): void {
    this.draft.set(text);
    if (this.cartState.promocode) this.setPromocode('');
  }

  protected clearPromocodeBonus(): void {
    this.orderCart.clearPromoPurchases();
    this.changePromocodeBonusText('');
  }

  private setPromocode(code: string): void {
    this.before.set(this.cartState.calcedCart);
    this.cartState.setPromocode(code);
    void this.cart.remoteCalcCart();
  }
}
