export { formatDate, readServerDate } from '../../core/dates';
export { DatexPipe } from './datex-pipe';
export { groupBy } from './group-by-pipe';
