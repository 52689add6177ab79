import { Injectable } from '@angular/core';
import { OrderSalePointActions, OrderSalePointState, StateFacade } from '../../core/store';
import type { Shop } from './shop';

/** Stands in for the order engine until there is one: it knows the cities and nothing else. */
@Injectable({ providedIn: 'root' })
export class ShopUntilBuilt extends StateFacade<OrderSalePointState> implements Shop {
  isMultiCity = false;

  constructor() {
    super(OrderSalePointState);
  }

  get cityId(): string | null {
    return this.get('cityId');
  }

  setSettings(settings: Record<string, unknown>): void {
    this.isMultiCity = !!settings['is_multi_cities_enabled'];
  }

  setCityId(cityId: string): void {
    void this.dispatch(new OrderSalePointActions.SetCityId(cityId));
  }

  updateOrderTypes(): void {}
  start(): void {}
  watchTable(): void {}
}
