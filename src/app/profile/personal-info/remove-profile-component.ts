/*
 * Shows a line of small print and a button, both worded through `profile_text`, and hands the
 * click to `LeaveAccountService`. The message is bound as HTML by way of `safeHtml`, while the
 * button label is plain interpolated text. The component keeps no state and asks nothing before
 * the call.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { ProfileTextPipe } from '../look/profile-text-pipe';
import { LeaveAccountService } from '../page/leave-account-service';

/** The small print under the form that leads to the removal of the account. */
@Component({
  selector: 'app-default-remove-profile, app-remove-profile',
  imports: [ProfileTextPipe, SafeHtmlPipe],
  template: `
    <span [innerHTML]="'profile.removeProfile.message' | profile_text | safeHtml"></span>&ngsp;
    <button type="button" (click)="account.removeAccount()">
      {{ 'profile.removeProfile.btnLabel' | profile_text }}
    </button>
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--s6);
      text-align: center;
    }
    /* as high as a finger needs, without pushing the lines apart */
    button {
      min-height: var(--touch);
      margin-block: calc((var(--l1) - var(--touch)) / 2);
      color: var(--bad);
    }
  `,
  host: { class: 'small second' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RemoveProfileComponent {
  /**
   * Protected and not private, because the template calls `removeAccount()` on it.
   */
  protected readonly account = inject(LeaveAccountService);
}
