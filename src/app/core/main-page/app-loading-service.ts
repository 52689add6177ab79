import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, map, type Observable } from 'rxjs';
import type { Cart } from '../order-records/cart';
import type { MainPageRequest } from '../server/records';
import { SettingsService } from '../storage/settings-service';
import { OrderSalePointState } from '../store/order/order-sale-point-state';
import { StateFacade } from '../store/state-facade';

const MAIN_PAGE = '/main';

/** What the start needs to know of the main page before any of its code runs. */
@Injectable({ providedIn: 'root' })
export class AppLoadingService extends StateFacade<OrderSalePointState> {
  private readonly router = inject(Router);
  private readonly settings = inject(SettingsService);

  constructor() {
    super(OrderSalePointState);
  }

  /** The request for the main page: for the chosen city, or else for the city of the saved cart. */
  async getMainPageReqData(): Promise<MainPageRequest> {
    await this.settings.ready();
    const cityId = this.get('cityId') || cityOfCart(this.settings.get('cart'));
    return cityId ? { city_id: cityId } : {};
  }

  /** After each navigation, whether it led to the main page. */
  isMainPageLoading(): Observable<boolean> {
    return this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      map(({ url, urlAfterRedirects }) => url === MAIN_PAGE || urlAfterRedirects === MAIN_PAGE),
    );
  }
}

function cityOfCart(text: string | null): string | null | undefined {
  try {
    const cart: Cart | null = JSON.parse(text ?? 'null');
    return cart?.params?.cityId;
  } catch {
    return null;
  }
}
