// The door of the order engine. The first screen takes the doors of the folders, so that it loads only what it needs.
export * from './addresses';
export * from './cards';
export * from './cart';
export * from './override';
export * from './params';
export * from './placing';
export * from './presents';
export * from './rows';
export * from './set-up';
export * from './settings';
export * from './times';
