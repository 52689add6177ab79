export type * from './geo-position';
