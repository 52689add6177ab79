export type * from './cart';
export type * from './interval-period';
export type * from './sale-point';
