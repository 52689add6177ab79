import { inject, Injectable, signal } from '@angular/core';
import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import type { ResolverLoader } from '../../core/page-data';
import { ApiService, type BrandRating } from '../../core/server';
import { PageResolverTarget } from '../../shell/routes';
import { AlertingResolver } from '../page-data/alerting-resolver';

type Loader = ResolverLoader<FeedbackListTarget, BrandRating[]>;

export class FeedbackListTarget extends PageResolverTarget {
  readonly list = signal<BrandRating[]>([]);
}

@Injectable({ providedIn: 'root' })
export class FeedbackListResolver extends AlertingResolver<FeedbackListTarget, BrandRating[]> {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);

  protected createTarget(): FeedbackListTarget {
    return new FeedbackListTarget();
  }

  protected override async onLoad(loader: Loader): Promise<void> {
    await this.modals.removeAllModals();
    if (this.auth.isLogged()) return super.onLoad(loader);
    // The login shows over the main page, which has ended this navigation: only a new one leads here.
    if (await this.auth.suggestLoginIfUnlogged(true)) void this.nav.feedbackList();
    loader.reject(new Error('Only a buyer has ratings'));
  }

  protected async request({ isReloading }: Loader): Promise<BrandRating[]> {
    return (await this.api.getBrandRatingList(undefined, isReloading)).rating_list ?? [];
  }

  protected onFill(target: FeedbackListTarget, list: BrandRating[]): void {
    target.list.set(list);
  }
}
