import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { LoginMode } from '../../core/server';
import { VarTextPipe } from '../../core/texts';

/** Tells where the code comes from: by mail, by the way that the server names, or as the end of a caller's number. */
@Component({
  selector: 'app-login-confirm-messages',
  imports: [VarTextPipe],
  template: `
    @if (loginActiveMode() === 'email') {
      <p class="second">{{ 'modal.login.defaultMessage.messageEmail' | var_text }}</p>
    } @else if ('mobile.confirmationCode.channel' | var_text; as channel) {
      <p class="second">{{ channel }}</p>
    } @else {
      <p class="second">{{ 'modal.login.defaultMessage.title' | var_text }}</p>
      <p>
        <strong>{{ 'modal.login.defaultMessage.message' | var_text }}</strong>
      </p>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginConfirmMessagesComponent {
  readonly loginActiveMode = input.required<LoginMode>();
}
