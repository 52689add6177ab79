export { StorageService } from './storage-service';
export { SettingsService } from './settings-service';
export { MobileStorageManager } from './mobile-storage-manager';
