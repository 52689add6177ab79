export { DatexPipe } from './datex-pipe';
export { groupBy } from './group-by-pipe';
