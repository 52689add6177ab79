export type * from './order-time';
export { timeOfDay, toDate } from './moments';
export * from './order-time-picker';
export { OrderTimeService } from './order-time-service';
export { weekdayOf, WeekdayNumbers } from './weekday-numbers';
