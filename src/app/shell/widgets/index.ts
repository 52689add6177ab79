export * from './widget-service';
