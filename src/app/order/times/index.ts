export type * from './order-time';
export { WeekdayNumbers } from './weekday-numbers';
