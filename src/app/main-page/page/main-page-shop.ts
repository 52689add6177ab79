import { computed, inject, Injectable } from '@angular/core';
import { CartStore, OrderSalePointStateService } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';

/** What the main page shows and follows of the shop. Its code comes with the order engine, after the first screen. */
@Injectable({ providedIn: 'root' })
export class MainPageShop {
  private readonly cart = inject(CartStore);
  private readonly settings = inject(ShopSettingsStore);
  private readonly place = inject(OrderSalePointStateService);

  readonly cityId$ = this.place.cityId$;
  readonly hasCity = computed(() => !!this.settings.is_multi_cities_enabled && !!this.place.cityId);
  readonly cityName = computed(() => (this.hasCity() ? this.cart.cityName : null));

  /** The main page belongs to all brands of the shop. A cart that was begun keeps its own. */
  leaveBrand(): void {
    this.cart.setBrandId(null);
  }
}
