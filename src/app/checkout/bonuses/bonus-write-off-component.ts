import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { OrgService } from '../../core/organisation';
import type { CalcedCart } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { CartStateService } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { ShopCartService } from '../../order/shop-cart';
import { TapPauseDirective } from '../../ui/tap-pause';

/** Pays for a part of the order with bonuses. Where the shop writes off all it can, it only shows how many. */
@Component({
  selector: 'app-bonus-write-off',
  imports: [TapPauseDirective, VarTextPipe],
  template: `
    @let title = org.isZurrow ? 'Списать зурры' : ('shop.cart.bonuses.writeOffLabel' | var_text);
    <div class="label">
      <b>{{ title }}</b>
      <span class="small second"
        >{{ 'shop.cart.bonuses.maxWriteOffLabel' | var_text }} {{ maxWriteOffBonus() }}</span
      >
    </div>
    <form
      class="field"
      [class.bonuses-input__success]="isAccepted()"
      [class.bonuses-input__invalid]="isTooMuch()"
      (submit)="$event.preventDefault(); editBonuses()"
    >
      <input
        #field
        inputmode="numeric"
        maxlength="6"
        autocomplete="off"
        [attr.aria-label]="title"
        [attr.aria-invalid]="isTooMuch()"
        [placeholder]="'shop.cart.bonuses.inputAmountPlaceholder' | var_text"
        [readOnly]="!allowChangeWriteOff"
        [value]="bonuses()"
        (input)="changeWriteOfBonusText(numberOnly(field))"
      />
      @if (isSubmitted()) {
        <button
          type="button"
          appTapPause
          class="icon-button"
          aria-label="Не списывать"
          (click)="changeWriteOfBonusText('')"
        >
          <i class="app-icon-close" style="--size: 20px" aria-hidden="true"></i>
        </button>
      } @else {
        <button
          type="submit"
          class="do"
          [disabled]="!allowChangeWriteOff || maxWriteOffBonus() === undefined"
        >
          {{ 'shop.cart.bonuses.withdrawLabel' | var_text }}
        </button>
      }
    </form>
    @if (isTooMuch()) {
      <p class="small wrong" role="alert">{{ 'shop.cart.bonuses.changeAmountErrorMessage' | var_text }}</p>
    }
  `,
  styleUrl: './bonus-field.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BonusWriteOffComponent {
  private readonly cart = inject(ShopCartService);
  private readonly cartState = inject(CartStateService);
  protected readonly org = inject(OrgService);
  protected readonly allowChangeWriteOff = !!inject(ShopSettingsStore).allow_change_write_off_bonus_amount;

  /** The amount as typed, until that of the order changes, maybe in another tab. The order's own counts as submitted. */
  private readonly writeOffBonus = linkedSignal(() => String(this.cartState.writeOffBonus || ''));
  protected readonly isSubmitted = linkedSignal(() => !!this.cartState.writeOffBonus);
  /** The calculation in force when the buyer last edited the amount: its write-off is out of date and is not shown. */
  private readonly withdrawn = signal<CalcedCart | null>(null);

  protected readonly maxWriteOffBonus = computed(() => this.cartState.calcedCart.maxWriteOffBonus);
  /** What the server has written off, else what was typed. */
  protected readonly bonuses = computed(() => {
    const { calcedCart } = this.cartState;
    const applied = calcedCart === this.withdrawn() ? 0 : Number(calcedCart.writeOffBonus);
    return applied > 0 ? String(applied) : this.writeOffBonus();
  });
  /**
   * The submitted amount is more than may be spent. One that was not sent for that reason stays refused when the cart
   * grows.
   */
  protected readonly isTooMuch = computed(() => {
    const wasHeldBack = Number(this.writeOffBonus()) !== this.cartState.writeOffBonus;
    return (
      this.isSubmitted() && (wasHeldBack || Number(this.bonuses()) > (this.maxWriteOffBonus() ?? Infinity))
    );
  });
  /** Not while no calculation says how many may be spent. */
  protected readonly isAccepted = computed(
    () =>
      this.isSubmitted() &&
      !this.isTooMuch() &&
      this.maxWriteOffBonus() !== undefined &&
      Number(this.bonuses()) > 0,
  );

  /** An amount stands in the field that nobody has submitted, and the server has said how many may be spent. */
  get isTyped(): boolean {
    const isOpen = this.allowChangeWriteOff && this.maxWriteOffBonus() !== undefined;
    return isOpen && !!this.writeOffBonus() && !this.isSubmitted();
  }

  /** Ends when the server has priced the cart with the amount. */
  async editBonuses(): Promise<void> {
    if (!this.isTyped) return;
    this.isSubmitted.set(true);
    const amount = Number(this.writeOffBonus());
    if (amount > this.maxWriteOffBonus()!) return;
    this.cartState.setWriteOffBonus(amount);
    await this.cart.remoteCalcCart();
  }

  /** Editing a submitted amount takes it back. */
  protected changeWriteOfBonusText(text: string): void {
    const wasSubmitted = this.isSubmitted();
    this.cartState.setWriteOffBonus(0); // goes first, since the text follows it
    this.writeOffBonus.set(text);
    this.isSubmitted.set(false);
    this.withdrawn.set(this.cartState.calcedCart);
    if (wasSubmitted) void this.cart.remoteCalcCart();
  }

  protected numberOnly(field: HTMLInputElement): string {
    const digits = field.value.replace(/\D/g, '');
    if (digits !== field.value) field.value = digits;
    return digits;
  }
}
