import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { VarTextPipe } from '../../core/texts';

@Component({
  selector: 'app-btn-get-code',
  imports: [IonSpinner, VarTextPipe],
  template: `
    <button id="get-code-again" type="button" class="button full" (click)="getConfirmCodeEvent.emit()">
      @if (isWaiting()) {
        <ion-spinner name="crescent" aria-label="Загрузка" />
      } @else {
        {{ 'modal.loginConfirm.codeRepeat.sendCodeLabel' | var_text }}
      }
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BtnGetCodeComponent {
  readonly isWaiting = input(false);
  readonly getConfirmCodeEvent = output<void>();
}
