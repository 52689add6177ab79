import { inject, Injectable } from '@angular/core';
import type { SalePoint } from '../../core/server';
import { OrderSalePointActions, OrderSalePointState, StateFacade } from '../../core/store';
import { ShopSettingsStore } from '../settings/shop-settings-store';

/** Where the order goes, in the store. The server learns of it from `OrderTelling`. */
@Injectable({ providedIn: 'root' })
export class OrderSalePointStateService extends StateFacade<OrderSalePointState> {
  private readonly shop = inject(ShopSettingsStore);

  readonly orderSalePoint$ = this.get$('orderSalePoint');
  readonly cityId$ = this.get$('cityId');
  readonly deliveryAddressId$ = this.get$('deliveryAddressId');

  constructor() {
    super(OrderSalePointState);
  }

  get orderSalePoint(): SalePoint | null {
    return this.get('orderSalePoint');
  }

  get brandId(): string | null {
    return this.get('brandId');
  }

  /** Null also when the shop has left the chosen city since. */
  get cityId(): string | null {
    const id = this.get('cityId');
    const { cities } = this.shop;
    return !cities.length || cities.some((city) => city.id === id) ? id : null;
  }

  get deliveryAddressId(): string | null {
    return this.get('deliveryAddressId');
  }

  /** The sale point that serves the delivery address. */
  get deliverySalePointId(): string | null {
    return this.get('deliverySalePointId');
  }

  setOrderSalePoint(salePoint: SalePoint | null = null): void {
    void this.dispatch(new OrderSalePointActions.SetOrderSalePoint(salePoint));
  }

  clearOrderSalePoint(): void {
    void this.dispatch(new OrderSalePointActions.ClearSalePoint());
  }

  setBrandId(id: string | null): void {
    void this.dispatch(new OrderSalePointActions.SetBrandId(id));
  }

  setCityId(id: string | null): void {
    void this.dispatch(new OrderSalePointActions.SetCityId(id));
  }

  setDeliveryAddressId(id: string | null): void {
    void this.dispatch(new OrderSalePointActions.SetDeliveryAddressId(id));
  }

  setDeliverySalePointId(id: string | null): void {
    void this.dispatch(new OrderSalePointActions.SetDeliverySalePointId(id));
  }

  /** Clears all but the chosen delivery address. */
  clearState(): void {
    this.clearOrderSalePoint();
    this.setDeliverySalePointId(null);
  }
}
