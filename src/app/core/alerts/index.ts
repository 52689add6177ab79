export * from './alert-service';
export * from './toast-controller-service';
