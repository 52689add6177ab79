import { type DestroyRef, inject, Injectable } from '@angular/core';
import { OrgService } from '../../core/organisation';
import { ApiService, type SalePoint } from '../../core/server';
import { BaseStateService, CacheId, Latest } from '../../core/start';
import { PresentService } from '../../order/presents';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { salePointsOf } from '../sale-points';

interface SalePointListState {
  loading: boolean;
  failed: boolean;
  list: SalePoint[];
}

/** The sale points of the order's city and brand, or those of them at which a present can be had. */
@Injectable()
export class SalePointListStateService extends BaseStateService<SalePointListState> {
  private readonly api = inject(ApiService);
  private readonly org = inject(OrgService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly presents = inject(PresentService);
  private readonly latest = new Latest();

  constructor() {
    super({ loading: true, failed: false, list: [] });
  }

  get list(): SalePoint[] {
    return this.getProp('list');
  }

  /** Shows a failure, and fails with it. A list that is pulled stays in sight, also when that fails. */
  fetchSalePoints(isForceCache: boolean, destroyRef: DestroyRef): Promise<void> {
    const { cityId } = this.place;
    const brandId = this.org.isQuilletOrQuilletFerrow ? null : this.place.brandId;
    const ids = this.presents.getSalePointsForPresent().physical_sale_point_ids;
    const isPulled = isForceCache && !this.getProp('failed');
    this.updateState('failed', false);
    return this.runObservable({
      question: { ...salePointsOf(cityId, brandId), ...(ids && { physical_sale_point_ids: ids }) },
      source$: (question) => this.api.salePointList(question, true),
      next: ({ sale_point_list }) => this.updateState('list', sale_point_list),
      error: (failure) => {
        this.updateState('failed', !isPulled);
        void this.showError(failure);
      },
      cacheId: CacheId.SALE_POINT_LIST,
      isForceCache,
      isShowLoading: !isPulled && !this.list.length, // the first look into the menu chooses a brand, and the cafés stay
      latest: this.latest,
      destroyRef,
    });
  }
}
