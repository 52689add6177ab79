export * from './ecom-event';
export * from './track-visit';
export * from './wexor-service';
