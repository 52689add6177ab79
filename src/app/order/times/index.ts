export type * from './order-time';
export { timeOfDay, toDate } from './moments';
export * from './order-time-picker';
export { weekdayOf } from './weekday-numbers';
