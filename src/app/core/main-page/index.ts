export * from './main-page-update-state-service';
