export { timeOfDay, toDate } from './moments';
export { weekdayOf } from './weekday-numbers';
