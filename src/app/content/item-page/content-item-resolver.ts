import { inject, Injectable, signal } from '@angular/core';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type ContentItem, type ContentItemReply } from '../../core/server';
import { PageResolverTarget } from '../../shell/routes';
import { AlertingResolver } from '../../shell/page-data';

export class ContentItemTarget extends PageResolverTarget {
  readonly item = signal<ContentItem>({ id: '' });
}

@Injectable({ providedIn: 'root' })
export class ContentItemResolver extends AlertingResolver<ContentItemTarget, ContentItemReply> {
  private readonly api = inject(ApiService);
  protected override readonly waitsForAlert = true;

  protected createTarget(): ContentItemTarget {
    return new ContentItemTarget();
  }

  protected request({ params }: ResolverLoader<ContentItemTarget, ContentItemReply>) {
    return this.api.contentItem(params['id']);
  }

  protected onFill(target: ContentItemTarget, { item }: ContentItemReply): void {
    if (item) target.item.set(item);
  }
}
