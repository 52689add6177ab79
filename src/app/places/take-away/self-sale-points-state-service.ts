import { type DestroyRef, inject, Injectable } from '@angular/core';
import { ApiService, type SalePoint } from '../../core/server';
import { BaseStateService, CacheId } from '../../core/start';
import { ChooseAddressService } from '../../order/addresses';
import { CartStateService } from '../../order/params';
import { type OrderTypeKey, ShopSettingsStore } from '../../order/settings';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { salePointsOf } from '../sale-points';

interface SelfSalePointsState {
  loading: boolean;
  failed: boolean;
  list: SalePoint[];
}

/** Where the current order can be collected. The sheet that shows them provides its own. */
@Injectable()
export class SelfSalePointsStateService extends BaseStateService<SelfSalePointsState> {
  private readonly api = inject(ApiService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly cartState = inject(CartStateService);
  private readonly choices = inject(ChooseAddressService);
  private readonly place = inject(OrderSalePointStateService);

  constructor() {
    super({ loading: false, failed: false, list: [] });
  }

  get loading(): boolean {
    return this.getProp('loading');
  }

  get failed(): boolean {
    return this.getProp('failed');
  }

  get list(): SalePoint[] {
    return this.getProp('list');
  }

  /** Shows a failure, and fails with it. `force` passes the device's stored reply, not the one in memory. */
  fetchSelfSalePoints(force: boolean, destroyRef: DestroyRef): Promise<void> {
    const { cityId } = this.place;
    const { showCaseIdFromBtn } = this.cartState;
    const brandId = showCaseIdFromBtn
      ? this.shop.getBrandIdByShowCaseId(showCaseIdFromBtn)
      : this.place.brandId;
    this.updateState('failed', false);
    return this.runObservable({
      question: salePointsOf(cityId, brandId),
      source$: (question) => this.api.selfSalePointList(question, force),
      next: ({ sale_point_list }) => this.updateState('list', this.servingOrderType(sale_point_list)),
      error: (failure) => {
        this.updateState('failed', true);
        void this.showError(failure);
      },
      cacheId: CacheId.SELF_SALE_POINTS,
      destroyRef,
    });
  }

  private servingOrderType(points: SalePoint[]): SalePoint[] {
    const type = this.choices.typeToCollect;
    if (!this.shop.is_individual_delivery_payment || !type || type.isBooking) return points;
    const groups = (this.shop.delivery_payment_groups ?? []).filter(
      (group) => group[type.value as OrderTypeKey],
    );
    const ids = new Set(groups.flatMap(({ sale_point_ids }) => sale_point_ids ?? []));
    return points.filter(({ id }) => ids.has(id));
  }
}
