export type * from './shop-settings';
export { ShopSettingsStore } from './shop-settings-store';
export { ShopSettingsUtilsService } from './shop-settings-utils-service';
export { readSchedule } from './working-time-schedule';
