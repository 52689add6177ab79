export * from './org-service';
