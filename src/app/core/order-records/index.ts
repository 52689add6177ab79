export type * from './cart';
export type * from './interval-period';
export type * from './order-time-wish';
