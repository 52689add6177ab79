/*
 * Shows the buyer's referral code and the number of friends it brought, and puts the code into an
 * invitation for the share service. Code and count are signals of the data that the page's
 * resolver fills, so the template redraws when they change, and sharing reads the code at the
 * moment of the tap. A count of 0 hides its row.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { ShareService } from '../../core/sharing';
import { AppSettingsStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { injectPageData } from '../../shell/page-data';
import { PageComponent } from '../../ui/page';
import type { InviteFriendData } from './invite-friend-resolver';

/** For a brand that has not written its own. */
const INVITATION = 'Мой код для вас: {{code}}. Введите его в приложении.';

/** The buyer's own code for friends, and how many have come with it. */
@Component({
  selector: 'app-invite-friend',
  imports: [PageComponent, SafeHtmlPipe, VarTextPipe],
  template: `
    <app-page [title]="'invite-friend.header.title' | var_text" messages>
      <div class="layers">
        <div class="offer">
          <i class="app-icon-add-user" aria-hidden="true"></i>
          <div [innerHTML]="'invite-friend.code-note-message.text' | var_text | safeHtml"></div>
          <b class="code">{{ data.referral_code() }}</b>
        </div>
        @if (data.amount_referrals(); as amount) {
          <div class="ends-row">
            <div [innerHTML]="'invite-friend.amount-referrs.title' | var_text | safeHtml"></div>
            <b class="amount">{{ amount }}</b>
          </div>
        }
      </div>
      <footer footer class="foot">
        <button type="button" class="button main" (click)="shareCode()">
          <i class="app-icon-share" aria-hidden="true"></i>
          {{ 'inviteFriend.shareCodeLabel' | var_text }}
        </button>
      </footer>
    </app-page>
  `,
  styles: `
    .offer {
      --size: 48px;
      display: grid;
      justify-items: center;
      gap: var(--s4);
      padding-block: var(--s8);
      background: var(--ground-3);
      text-align: center;
    }
    b {
      font-weight: var(--w-loud);
      line-height: 1.1;
    }
    .code {
      font-size: calc(var(--t3) * 2);
      overflow-wrap: anywhere;
      -webkit-user-select: all;
      user-select: all;
    }
    .amount {
      font-size: calc(var(--t5) / 2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InviteFriendComponent {
  private readonly settings = inject(AppSettingsStateService);
  private readonly sharing = inject(ShareService);
  private readonly texts = inject(VariablesStateService);
  /**
   * The target made by the page's resolver; this component reads it and does not write to it.
   */
  protected readonly data = injectPageData<InviteFriendData>();

  protected shareCode(): Promise<void> {
    // An empty or missing text in the settings gives way to the built-in one, where the code AB12
    // yields "Мой код для вас: AB12. Введите его в приложении." Each placeholder in the text is
    // replaced. The code is returned from a function because a plain replacement string would give
    // signs such as $& a special meaning, while the result of a function goes in as it is.
    const text = (this.settings.sms_invite_text || INVITATION).replaceAll('{{code}}', () =>
      this.data.referral_code(),
    );
    return this.sharing.share(this.texts.getVariable('inviteFriend.dialogTitle'), text);
  }
}
