/*
 * Edits one amount in a sheet. The text signal starts from the cart state and follows the typing,
 * and only `save` writes back, so closing the sheet any other way leaves the stored amount alone.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { FieldComponent } from '../../ui/field';
import { CartStateService } from '../params/cart-state-service';
import { SingleParamFrameComponent } from './single-param-frame-component';

/** The banknote from which the courier gives change. */
@trackVisit('shop-change-from-modal')
@Component({
  selector: 'app-shop-change-from-modal',
  imports: [FieldComponent, SingleParamFrameComponent, VarTextPipe],
  template: `
    <app-single-param-frame [title]="'order-change-from.header.title' | var_text" (apply)="save()">
      <app-field [label]="('modal.shop.changeFromCurrency' | var_text) + ':'">
        <input #field type="tel" pattern="[0-9]*" [value]="text()" (input)="text.set(field.value)" />
      </app-field>
    </app-single-param-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopChangeFromModalComponent {
  private readonly sheet = injectSheet<'ShopChangeFromModalComponent'>();
  private readonly cartState = inject(CartStateService);
  /**
   * Zero, a missing amount and text that is no number all fail the comparison and leave the field
   * empty.
   */
  protected readonly text = signal(
    Number(this.cartState.changeFrom) > 0 ? `${this.cartState.changeFrom}` : '',
  );

  protected async save(): Promise<void> {
    // '500' is stored as 500. An empty field parses to NaN and is stored as 0, which shows as
    // empty next time.
    this.cartState.setChangeFrom(Number.parseInt(this.text(), 10) || 0);
    await this.sheet.close(true);
  }
}
