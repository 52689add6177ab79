export { ApiService } from './api-service';
export { ApiHelperService, type CachedRequest } from './api-helper-service';
export { HttpService, type HttpPost } from './http-service';
export { listOf } from './list-of';
export { StatefullService } from './statefull-service';
export { ApiCachedService } from './api-cached-service';
export { OfflineStageService } from './offline-stage-service';
export type * from './records';
