export { InitializableService } from './initializable-service';
export { BaseStateService, type LoadOptions } from './base-state-service';
export { CacheStateService } from './cache-state-service';
export { CacheId } from './cache-id';
export { ApiRequestDelay } from './load-defaults';
export { Latest } from './latest';
