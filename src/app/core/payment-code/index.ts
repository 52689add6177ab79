export * from './order-code-service';
