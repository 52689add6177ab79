export * from './widget-popups';
