import { inject, Injectable, signal } from '@angular/core';
import { ImageService } from '../../core/images';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type ContentCategoryReply } from '../../core/server';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { AlertingResolver } from '../../shell/page-data';
import { PageResolverTarget } from '../../shell/routes';

export type CategoryItem = ContentCategoryReply['list'][number] & { img?: string; small_img: string | null };

export class ContentCategoryTarget extends PageResolverTarget {
  readonly category = signal<ContentCategoryReply['category'] | undefined>(undefined);
  readonly list = signal<CategoryItem[]>([]);
}

@Injectable({ providedIn: 'root' })
export class ContentCategoryResolver extends AlertingResolver<ContentCategoryTarget, ContentCategoryReply> {
  private readonly api = inject(ApiService);
  private readonly images = inject(ImageService);
  private readonly place = inject(OrderSalePointStateService);

  protected createTarget(): ContentCategoryTarget {
    return new ContentCategoryTarget();
  }

  protected request({ params }: ResolverLoader<ContentCategoryTarget, ContentCategoryReply>) {
    return this.api.contentCategory(params['id'], this.place.cityId ?? null, true);
  }

  protected onFill(target: ContentCategoryTarget, { category, list }: ContentCategoryReply): void {
    target.category.set(category);
    target.list.set(
      list.map((item) => {
        const img = item.images?.[0];
        const small_img = this.images.resizeCover({ width: 100, height: 100, url: img, coefficient: 2 });
        return { ...item, img, small_img };
      }),
    );
  }
}
