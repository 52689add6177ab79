export * from './app-loading-service';
export * from './main-page-update-state-service';
