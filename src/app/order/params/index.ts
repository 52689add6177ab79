export * from './cart-params';
