import { InjectionToken } from '@angular/core';

/** What the start of the app and the back button need of the shop. */
export interface Shop {
  readonly isMultiCity: boolean;
  readonly cityId: string | null;
  /** Takes the city that the server has kept for the guest. */
  setCityId(cityId: string): void;
  setSettings(settings: object): void;
  updateOrderTypes(): void;
  /** Loads the order engine at once, and restores the saved order when the settings are there. */
  start(hasSettings: Promise<void>): Promise<void>;
}

/** This is no hook, because the start needs the answers at once. The order area provides it in the first script. */
export const SHOP = new InjectionToken<Shop>('the shop at the start');
