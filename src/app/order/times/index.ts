export type * from './order-time';
export { OrderTimeService } from './order-time-service';
export { WeekdayNumbers } from './weekday-numbers';
