// What the server sends and takes, in its own field names.
export type * from './address';
export type * from './api-reply';
export type * from './app-start';
export type * from './buyer';
export type * from './catalogue';
export type * from './content';
export type * from './login';
export type * from './main-page';
export type * from './order';
export type * from './order-code';
export type * from './purchase';
export type * from './sale-point';
export type * from './server-state';
export type * from './social';
export type * from './table';
