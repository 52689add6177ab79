export * from './payment-type-code';
