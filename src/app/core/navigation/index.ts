export * from './nav-service';
