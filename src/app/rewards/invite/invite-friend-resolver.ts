import { inject, Injectable, signal } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type InviteReferralCodeReply } from '../../core/server';
import { AlertingResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

export class InviteFriendData extends PageResolverTarget {
  readonly referral_code = signal('');
  readonly amount_referrals = signal(0);
}

@Injectable({ providedIn: 'root' })
export class InviteFriendResolver extends AlertingResolver<InviteFriendData, InviteReferralCodeReply> {
  private readonly api = inject(ApiService);
  private readonly modals = inject(ModalCtrlService);

  protected createTarget(): InviteFriendData {
    return new InviteFriendData();
  }

  protected async request({ isReloading }: ResolverLoader<InviteFriendData, InviteReferralCodeReply>) {
    const reply = await this.api.inviteReferralCode(isReloading);
    await this.modals.removeAllModals(); // a text in a sheet may lead here, and the sheet would cover the page
    return reply;
  }

  protected onFill(target: InviteFriendData, reply: InviteReferralCodeReply): void {
    target.referral_code.set(reply.referral_code ?? '');
    target.amount_referrals.set(Number(reply.amount_referrals) || 0);
  }
}
