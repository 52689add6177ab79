export { StorageService, type StoredValue } from './storage-service';
export { CacheService } from './cache-service';
export { SettingsService } from './settings-service';
export { MobileStorageManager } from './mobile-storage-manager';
