import { ChangeDetectionStrategy, Component, inject, input, output, viewChild } from '@angular/core';
import type { LoginMode } from '../../core/server';
import { AppStateService } from '../../core/store';
import { ButtonChangeModeLoginComponent } from '../login-parts/button-change-mode-login-component';
import { TextDividerComponent } from '../login-parts/text-divider-component';
import { InputPhoneComponent } from '../phone-field/input-phone-component';

@Component({
  selector: 'app-login-mode-phone',
  imports: [ButtonChangeModeLoginComponent, InputPhoneComponent, TextDividerComponent],
  template: `
    <app-input-phone [inputPhone]="inputPhone()" (changePhoneEvent)="changePhoneEvent.emit($event)" />
    @if (appState.loginSettings?.login_email_enabled) {
      @if (isEmailDividerVisible()) {
        <app-text-divider />
      }
      <app-button-change-mode-login
        modalType="login"
        toMode="email"
        (changeActiveModeEvent)="changeActiveModeEvent.emit($event)"
      />
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginModePhoneComponent {
  readonly inputPhone = input('');
  readonly isEmailDividerVisible = input(false);
  readonly changePhoneEvent = output<string>();
  readonly changeActiveModeEvent = output<LoginMode>();

  readonly inputPhoneComponent = viewChild.required(InputPhoneComponent);
  protected readonly appState = inject(AppStateService);
}
