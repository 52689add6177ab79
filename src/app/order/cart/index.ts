export type * from './cart';
