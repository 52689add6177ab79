export type * from './cart';
export type * from './interval-period';
