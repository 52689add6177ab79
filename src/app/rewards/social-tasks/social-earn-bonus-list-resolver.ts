import { inject, Injectable, signal } from '@angular/core';
import type { NavService } from '../../core/navigation';
import { ApiService, type SocialEarnBonusListReply as Offer } from '../../core/server';
import { BuyerResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

export class SocialEarnBonusListData extends PageResolverTarget {
  readonly offer = signal<Partial<Offer>>({});
}

@Injectable({ providedIn: 'root' })
export class SocialEarnBonusListResolver extends BuyerResolver<SocialEarnBonusListData, Offer> {
  private readonly api = inject(ApiService);

  protected createTarget(): SocialEarnBonusListData {
    return new SocialEarnBonusListData();
  }

  protected openAgain(nav: NavService): Promise<boolean> {
    return nav.socialEarnBonusList();
  }

  protected request(): Promise<Offer> {
    return this.api.socialEarnBonusList();
  }

  protected onFill(target: SocialEarnBonusListData, offer: Offer): void {
    target.offer.set(offer);
  }
}
