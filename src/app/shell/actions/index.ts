export * from './navigation-action';
export * from './navigation-action-service';
export type { ActionHandler } from '../../core/areas';
