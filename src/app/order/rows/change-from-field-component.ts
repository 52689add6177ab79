import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { LibraryFunctionService } from '../../core/product';
import { FieldComponent } from '../../ui/field';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { PaymentTypeCode } from '../params/payment-type-code';
import { ShopSettingsStore } from '../settings/shop-settings-store';

const LIMIT = 10;

/** Asks from which banknote the courier has to give change. Shown for payment in cash, if the shop asks for it. */
@Component({
  selector: 'app-change-from-field',
  imports: [FieldComponent],
  template: `
    @if (showChange()) {
      <app-field [label]="label()">
        <input
          #amount
          type="number"
          inputmode="numeric"
          min="0"
          [placeholder]="placeholder()"
          [value]="cartState.changeFrom || ''"
          (input)="cutInputValue(amount)"
        />
      </app-field>
    }
  `,
  styles: `
    app-field {
      margin-top: var(--s2);
    }
    input {
      appearance: textfield;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChangeFromFieldComponent {
  readonly label = input.required<string>();
  readonly placeholder = input('');

  private readonly functions = inject(LibraryFunctionService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly cartStore = inject(CartStore);
  protected readonly cartState = inject(CartStateService);

  protected readonly showChange = computed(
    () =>
      this.cartStore.isCashPayment &&
      !!this.shop.allow_set_change &&
      PaymentTypeCode.CASH in this.cartStore.correctPaymentTypes,
  );

  protected cutInputValue(field: HTMLInputElement): void {
    const amount = this.functions.cutInputValue(field.value, LIMIT);
    this.cartState.setChangeFrom(amount);
    if (field.value.length > LIMIT) field.value = String(amount);
  }
}
