export { DatexPipe } from './datex-pipe';
export { formatDate } from './format-date';
export { groupBy } from './group-by-pipe';
export { readServerDate } from './iso-date';
