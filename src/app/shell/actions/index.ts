export * from './navigation-action';
export * from './navigation-action-service';
