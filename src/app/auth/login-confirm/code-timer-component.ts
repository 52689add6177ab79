import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { LoginMode } from '../../core/server';
import { VarTextPipe } from '../../core/texts';

/** How long until another code may be asked for. */
@Component({
  selector: 'app-code-timer',
  imports: [VarTextPipe],
  template: `
    <p>{{ titles[loginActiveMode()] | var_text }}</p>
    <p>{{ 'modal.loginConfirm.codeRepeat.text' | var_text: { intervalCounter: intervalCounter() } }}</p>
  `,
  host: { class: 'second' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CodeTimerComponent {
  readonly loginActiveMode = input.required<LoginMode>();
  /** Seconds. */
  readonly intervalCounter = input.required<number>();

  protected readonly titles = {
    email: 'modal.loginConfirm.codeRepeat.titleEmail',
    phone: 'modal.loginConfirm.codeRepeat.title',
  };
}
