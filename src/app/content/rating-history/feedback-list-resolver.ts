import { inject, Injectable, signal } from '@angular/core';
import type { NavService } from '../../core/navigation';
import { ApiService, type BrandRating } from '../../core/server';
import { PageResolverTarget } from '../../shell/routes';
import { BuyerResolver } from '../../shell/page-data';

export class FeedbackListTarget extends PageResolverTarget {
  readonly list = signal<BrandRating[]>([]);
}

@Injectable({ providedIn: 'root' })
export class FeedbackListResolver extends BuyerResolver<FeedbackListTarget, BrandRating[]> {
  private readonly api = inject(ApiService);

  protected createTarget(): FeedbackListTarget {
    return new FeedbackListTarget();
  }

  protected openAgain(nav: NavService): Promise<boolean> {
    return nav.feedbackList();
  }

  protected async request(): Promise<BrandRating[]> {
    return (await this.api.getBrandRatingList()).rating_list;
  }

  protected onFill(target: FeedbackListTarget, list: BrandRating[]): void {
    target.list.set(list);
  }
}
