export { Store } from './store';
export { StateFacade } from './state-facade';

export * from './app/app-settings-state';
export * from './app/app-state';
export * from './app/geoposition-state';
export * from './app/integration-settings-state';
export * from './app/navigation-state';
export * from './app/network-state';
export * from './app/order-state';
export * from './app/signup-settings-state';
export * from './app/style-state';
export * from './app/unread-messages-state';
export * from './app/variables-state';

export * from './order/cart-state';
export * from './order/modifiers-state';
export * from './order/order-cart-state';
export * from './order/order-comment-state';
export * from './order/order-date-time-state';
export * from './order/order-params-payments-state';
export * from './order/order-params-user-info-state';
export * from './order/order-sale-point-state';
export * from './order/order-type-state';
