import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { VarTextPipe } from '../../core/texts';

@Component({
  selector: 'app-btn-get-code',
  imports: [VarTextPipe],
  template: `
    <button id="get-code-again" type="button" class="button full" (click)="getConfirmCodeEvent.emit()">
      {{ 'modal.loginConfirm.codeRepeat.sendCodeLabel' | var_text }}
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BtnGetCodeComponent {
  readonly getConfirmCodeEvent = output<void>();
}
