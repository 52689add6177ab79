import { inject, InjectionToken, Injector } from '@angular/core';

/**
 * What the start and the back button ask of the shop. The order engine stands above the shell and can't be imported
 * here: it fills this in.
 */
export interface Shop {
  setSettings(settings: Record<string, unknown>): void;
  updateOrderTypes(): void;
  readonly isMultiCity: boolean;
  readonly cityId: string | null;
  /** Takes the city that the server has kept for the guest. */
  setCityId(cityId: string): void;
  /** Loads the saved cart and follows the order's time from now on. */
  start(): void;
  /** Follows the table at which the guest sits until it is closed. */
  watchTable(): void;
}

/** Loads the shop's code when it is first called. */
export const SHOP = new InjectionToken<() => Promise<Shop>>('the shop', {
  factory: () => {
    const injector = inject(Injector);
    return async () => injector.get((await import('./shop-until-built')).ShopUntilBuilt);
  },
});
