export * from './alert-service';
