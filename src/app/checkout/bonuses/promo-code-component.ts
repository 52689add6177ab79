import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { CalcedCart } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { typedCode } from '../../core/validation';
import { CartStateService, OrderCartStateService } from '../../order/params';
import { ShopCartService } from '../../order/shop-cart';
import { TapPauseDirective } from '../../ui/tap-pause';
import { errorPromoCode, promoCodeResult } from './promo-code-result';

const NOTES = {
  applied: 'shop.cart.bonuses.promocodeAppliedLabel',
  invalid: 'shop.cart.bonuses.promocodeInvalidMessage',
  termsNotMet: 'shop.cart.bonuses.promocodeInvalidByTermsMessage',
};

/** Takes a promo code for the order, and says what the server has made of it. */
@Component({
  selector: 'app-promo-code',
  imports: [TapPauseDirective, VarTextPipe],
  template: `
    @let title = 'shop.cart.bonuses.promocodeTitle' | var_text;
    <div class="label">
      <b>{{ title }}</b>
    </div>
    <form
      class="field"
      [class.bonuses-input__success]="result() === 'applied'"
      [class.bonuses-input__invalid]="isRefused()"
      (submit)="$event.preventDefault(); editPromocode()"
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
        [value]="text()"
        (input)="changePromocodeBonusText(field.value)"
      />
      @if (!cartState.promocode) {
        <button type="submit" class="do">{{ 'global.applyLabel' | var_text }}</button>
      } @else if (isAnswered()) {
        <button
          type="button"
          appTapPause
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
        {{ refusal() || (notes[result] | var_text) }}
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

  /** What is typed and not submitted. A submitted code is the order's, unless the server has refused it. */
  private readonly draft = signal('');
  protected readonly text = computed(
    () => this.cartState.promocode || this.cartState.refusedPromocode?.code || this.draft(),
  );
  /** The server's own words, where the note doesn't say as much. */
  protected readonly refusal = computed(() => {
    const { reason = '' } = this.cartState.refusedPromocode ?? {};
    return errorPromoCode(reason) ? '' : reason;
  });
  /** The calculation in force when the code was submitted: any later one is the server's answer to it. */
  private readonly before = signal<CalcedCart | null>(null);
  protected readonly isAnswered = computed(
    () => !!this.cartState.promocode && this.cartState.calcedCart !== this.before(),
  );
  protected readonly result = computed(() => {
    if (this.cartState.refusedPromocode) return 'invalid';
    return this.isAnswered() ? promoCodeResult(this.cartState.calcedCart) : null;
  });
  protected readonly isRefused = computed(() => !!this.result() && this.result() !== 'applied');
  protected readonly notes = NOTES;

  /** A code stands in the field that nobody has submitted. A code from another tab may have taken its place. */
  get isTyped(): boolean {
    return !this.cartState.promocode && !!this.draft().trim();
  }

  /** Ends when the server has priced the cart with the code. */
  async editPromocode(): Promise<void> {
    if (this.cartState.promocode) return;
    const code = typedCode(this.text());
    this.draft.set('');
    if (code) await this.setPromocode(code);
  }

  /** Editing a submitted code takes it back. */
  protected changePromocodeBonusText(text: string): void {
    this.draft.set(text);
    if (this.cartState.promocode) void this.setPromocode('');
    else if (this.cartState.refusedPromocode) this.cartState.setPromocode('');
  }

  protected clearPromocodeBonus(): void {
    this.orderCart.clearPromoPurchases();
    this.changePromocodeBonusText('');
  }

  private setPromocode(code: string): Promise<void> {
    this.before.set(this.cartState.calcedCart);
    this.cartState.setPromocode(code);
    return this.cart.remoteCalcCart();
  }
}
