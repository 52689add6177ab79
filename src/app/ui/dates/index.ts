export { DatexPipe } from './datex-pipe';
export { formatDate } from './format-date';
export { groupBy, GroupByPipe, type Group } from './group-by-pipe';
export { isoDateRegex, isoMatchToDate, readServerDate } from './iso-date';
