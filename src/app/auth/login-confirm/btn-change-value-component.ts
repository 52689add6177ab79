import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import type { LoginMode } from '../../core/server';
import { VarTextPipe } from '../../core/texts';

/** Leads back to the number or address, to correct it. */
@Component({
  selector: 'app-btn-change-value',
  imports: [VarTextPipe],
  template: `
    <button type="button" class="button text full" (click)="changeNumberEvent.emit()">
      {{ labels[loginActiveMode()] | var_text }}
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BtnChangeValueComponent {
  readonly loginActiveMode = input.required<LoginMode>();
  readonly changeNumberEvent = output<void>();

  protected readonly labels = {
    email: 'modal.loginConfirm.changeEmailLabel',
    phone: 'modal.loginConfirm.changeNumberLabel',
  };
}
