export * from './ecom-page-object';
export * from './widget-service';
