export * from './navigation-action-service';
