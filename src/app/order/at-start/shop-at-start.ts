import { inject, Injectable, Injector } from '@angular/core';
import type { Shop } from '../../shell';
import type { CartStore } from '../params';
import type { ShopSettings } from '../settings/shop-settings';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';

/**
 * What the start of the app, the back button and the first screen need of the shop. The order engine is loaded after
 * the first screen.
 */
@Injectable({ providedIn: 'root' })
export class ShopAtStart implements Shop {
  private readonly injector = inject(Injector);
  private readonly settings = inject(ShopSettingsStore);
  private readonly place = inject(OrderSalePointStateService);
  private cartStore?: CartStore;
  private isBrandLeft = false;

  readonly cityId$ = this.place.cityId$;

  get isMultiCity(): boolean {
    return !!this.settings.is_multi_cities_enabled && this.settings.cities.length > 0;
  }

  get cityId(): string | null {
    return this.place.cityId;
  }

  get cityName(): string | null {
    return this.settings.getCityName(this.cityId);
  }

  setCityId(cityId: string): void {
    this.place.setCityId(cityId);
  }

  setSettings(settings: ShopSettings): void {
    this.settings.setData(settings);
  }

  updateOrderTypes(): void {
    this.settings.updateOrderTypes();
  }

  async start(hasSettings: Promise<void>): Promise<void> {
    const [{ startEngine }] = await Promise.all([import('./order-engine'), hasSettings]);
    this.cartStore = await startEngine(this.injector);
    if (this.isBrandLeft) this.leaveBrand();
  }

  /**
   * Takes the brand off the order, because the main page belongs to all brands. With a filled cart the brand stays.
   * When the saved order is not back yet, this is done at the end of `start`.
   */
  leaveBrand(): void {
    this.isBrandLeft = true;
    this.cartStore?.setBrandId(null);
  }
}
