import { inject, Injectable, signal } from '@angular/core';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type SocialEarnBonusItem } from '../../core/server';
import { AlertingResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

export interface Task extends Partial<SocialEarnBonusItem> {
  /** "group" or "post". */
  type: string;
  id: string;
}

export class SocialEarnBonusItemData extends PageResolverTarget {
  readonly task = signal<Task>({ type: '', id: '' });
}

@Injectable({ providedIn: 'root' })
export class SocialEarnBonusItemResolver extends AlertingResolver<SocialEarnBonusItemData, Task> {
  private readonly api = inject(ApiService);

  protected createTarget(): SocialEarnBonusItemData {
    return new SocialEarnBonusItemData();
  }

  protected async request({
    params,
    isReloading,
  }: ResolverLoader<SocialEarnBonusItemData, Task>): Promise<Task> {
    const { type, id } = params;
    const request = { social_id: type === 'group' ? id : null, post_id: type === 'post' ? id : null };
    const { social } = await this.api.socialEarnBonusItem(request, isReloading);
    return { ...social, type, id };
  }

  protected onFill(target: SocialEarnBonusItemData, task: Task): void {
    target.task.set(task);
  }
}
