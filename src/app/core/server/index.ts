export { ApiService } from './api-service';
export { ApiHelperService } from './api-helper-service';
export { HttpService } from './http-service';
export { isRefusal } from './is-refusal';
export { listOf } from './list-of';
export { StatefullService } from './statefull-service';
export { OfflineStageService } from './offline-stage-service';
export { UnansweredCall } from './unanswered-call';
export type * from './records';
