import { inject, Injectable, signal } from '@angular/core';
import { ApiService, type SocialListReply } from '../../core/server';
import { AlertingResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

export class SocialListData extends PageResolverTarget {
  readonly list = signal<SocialListReply['social_list']>([]);
  readonly is_external = signal(false);
}

@Injectable({ providedIn: 'root' })
export class SocialListResolver extends AlertingResolver<SocialListData, SocialListReply> {
  private readonly api = inject(ApiService);

  protected createTarget(): SocialListData {
    return new SocialListData();
  }

  protected request(): Promise<SocialListReply> {
    return this.api.socialList(true);
  }

  protected onFill(target: SocialListData, { social_list, is_external }: SocialListReply): void {
    target.list.set(social_list);
    target.is_external.set(!!is_external);
  }
}
