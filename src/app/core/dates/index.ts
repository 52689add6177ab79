export { formatDate } from './format-date';
export { readServerDate } from './iso-date';
