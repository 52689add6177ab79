/*
 * Shows the shared name fields in a frame and stores them when the guest applies. The component
 * provides `CustomerNamesForm` itself, so each opened sheet gets a new form that goes away with
 * it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { CustomerNamesComponent } from '../customer-sheet/customer-names-component';
import { CustomerNamesForm } from '../customer-sheet/customer-names-form';
import { SingleParamFrameComponent } from './single-param-frame-component';

/** The names of whoever gets the order, without the phone number. */
@trackVisit('shop-customer-name-modal')
@Component({
  selector: 'app-shop-customer-name-modal',
  imports: [CustomerNamesComponent, SingleParamFrameComponent, VarTextPipe],
  providers: [CustomerNamesForm],
  template: `
    <app-single-param-frame
      firstField="[autocomplete=given-name]"
      [title]="'order-customer-name.header.title' | var_text"
      [isValid]="form.isValid"
      (apply)="save()"
    >
      <app-customer-names />
    </app-single-param-frame>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopCustomerNameModalComponent {
  private readonly sheet = injectSheet<'ShopCustomerNameModalComponent'>();
  /**
   * Comes from this component's own providers. Its validity goes to the frame, so the form has to
   * be the one that the name fields fill.
   */
  protected readonly form = inject(CustomerNamesForm);

  protected async save(): Promise<void> {
    // Runs before the sheet closes, and its result is not awaited.
    this.form.save();
    await this.sheet.close(true);
  }
}
