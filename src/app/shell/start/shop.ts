import { InjectionToken } from '@angular/core';

/** What the start of the app and its back button ask of the shop. */
export interface Shop {
  readonly isMultiCity: boolean;
  readonly cityId: string | null;
  /** Takes the city that the server has kept for the guest. */
  setCityId(cityId: string): void;
  setSettings(settings: object): void;
  updateOrderTypes(): void;
  /** Fetches the engine at once, and brings the saved order back when the settings are there. */
  start(hasSettings: Promise<void>): Promise<void>;
}

/**
 * A token and not a hook, because the start needs its answers at once. The order area provides it in the first script.
 */
export const SHOP = new InjectionToken<Shop>('the shop at the start');
