import { type DestroyRef, inject, Injectable } from '@angular/core';
import { ApiService, type SalePoint } from '../../core/server';
import { BaseStateService, CacheId } from '../../core/start';

export interface SalePointInfo extends Pick<
  SalePoint,
  'name' | 'short_description' | 'phone_number' | 'latitude' | 'longitude'
> {
  address?: string;
  /** HTML */
  description?: string;
}

interface SalePointLoad {
  salePointId: string;
  isForceCache: boolean;
  destroyRef: DestroyRef;
}

/** One sale point. Its page provides its own, so that it never shows the point of an earlier visit. */
@Injectable()
export class SalePointStateService extends BaseStateService<{ loading: boolean; data?: SalePointInfo }> {
  private readonly api = inject(ApiService);

  constructor() {
    super({ loading: false, data: undefined });
  }

  get loading(): boolean {
    return this.getProp('loading');
  }

  get data(): SalePointInfo | undefined {
    return this.getProp('data');
  }

  /** Shows a failure, and fails with it. A point that is shown stays in sight meanwhile. */
  fetchSalePoint({ salePointId, isForceCache, destroyRef }: SalePointLoad): Promise<void> {
    return this.runObservable({
      question: salePointId,
      source$: (question) => this.api.salePointInfo(question, true),
      next: (point) =>
        this.updateState('data', {
          ...point,
          address: point.address_street,
          description: point.mobile_app_description,
        }),
      error: (failure) => void this.showError(failure),
      cacheId: CacheId.SALE_POINT,
      isForceCache,
      isShowLoading: !this.data,
      destroyRef,
    });
  }
}
