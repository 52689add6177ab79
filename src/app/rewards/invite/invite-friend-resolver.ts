/*
 * Asks the server for the buyer's referral code and copies the reply into signals that the invite
 * page reads. The base class calls for the target, the request and the filling through the methods
 * overridden here.
 */
import { inject, Injectable, signal } from '@angular/core';
import type { NavService } from '../../core/navigation';
import { ApiService, type InviteReferralCodeReply } from '../../core/server';
import { BuyerResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

export class InviteFriendData extends PageResolverTarget {
  readonly referral_code = signal('');
  readonly amount_referrals = signal(0);
}

@Injectable({ providedIn: 'root' })
export class InviteFriendResolver extends BuyerResolver<InviteFriendData, InviteReferralCodeReply> {
  private readonly api = inject(ApiService);

  protected createTarget(): InviteFriendData {
    return new InviteFriendData();
  }

  protected openAgain(nav: NavService): Promise<boolean> {
    return nav.inviteFriend();
  }

  protected request(): Promise<InviteReferralCodeReply> {
    return this.api.inviteReferralCode();
  }

  protected onFill(target: InviteFriendData, reply: InviteReferralCodeReply): void {
    target.referral_code.set(reply.referral_code ?? '');
    // The text "3" becomes 3; a missing or unreadable count becomes 0, for which the page shows no
    // row.
    target.amount_referrals.set(Number(reply.amount_referrals) || 0);
  }
}
