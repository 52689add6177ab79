import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import type { LoginMode } from '../../core/server';
import { AppStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { ButtonChangeModeLoginComponent } from '../login-parts/button-change-mode-login-component';
import { TextDividerComponent } from '../login-parts/text-divider-component';

@Component({
  selector: 'app-login-mode-email',
  imports: [ButtonChangeModeLoginComponent, TextDividerComponent, VarTextPipe],
  template: `
    <div class="field">
      <input
        #address
        id="input-email-number"
        type="email"
        autocomplete="email"
        aria-label="E-mail"
        [placeholder]="'modal.login.placeholderEmail' | var_text"
        [value]="inputEmail()"
        (input)="changeEmailEvent.emit(address.value)"
      />
    </div>
    @if (appState.loginSettings?.login_phone_enabled) {
      @if (isEmailDividerVisible()) {
        <app-text-divider />
      }
      <app-button-change-mode-login
        modalType="login"
        toMode="phone"
        (changeActiveModeEvent)="changeActiveModeEvent.emit($event)"
      />
    }
  `,
  styles: `
    input {
      text-align: center;
      font-size: var(--t3);
      font-weight: var(--w-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginModeEmailComponent {
  readonly inputEmail = input('');
  readonly isEmailDividerVisible = input(false);
  readonly changeEmailEvent = output<string>();
  readonly changeActiveModeEvent = output<LoginMode>();

  readonly inputEmailElement = viewChild.required<ElementRef<HTMLInputElement>>('address');
  protected readonly appState = inject(AppStateService);
}
