export { ApiService } from './api-service';
export { ApiHelperService } from './api-helper-service';
export { EarlyAnswers } from './early-answers';
export { HttpService } from './http-service';
export { isRefusal } from './is-refusal';
export { listOf } from './list-of';
export { StatefullService } from './statefull-service';
export { OfflineStageService } from './offline-stage-service';
export type * from './records';
