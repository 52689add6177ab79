export type * from './shop-settings';
