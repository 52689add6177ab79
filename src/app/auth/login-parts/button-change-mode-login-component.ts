import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { LoginMode } from '../../core/server';
import { VarTextPipe } from '../../core/texts';

/** Offers the other way of logging in. */
@Component({
  selector: 'app-button-change-mode-login',
  imports: [VarTextPipe],
  template: `
    <button type="button" class="button full" (click)="changeActiveModeEvent.emit(toMode())">
      {{ label() | var_text }}
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ButtonChangeModeLoginComponent {
  readonly toMode = input.required<LoginMode>();
  readonly modalType = input.required<'login' | 'confirm'>();
  readonly changeActiveModeEvent = output<LoginMode>();

  protected readonly label = computed(() => {
    const modal = this.modalType() === 'login' ? 'login' : 'loginConfirm';
    return `modal.${modal}.changeMode.enableMode${this.toMode() === 'phone' ? 'Phone' : 'Email'}`;
  });
}
