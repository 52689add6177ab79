export type * from './order-time';
export * from './order-time-picker';
