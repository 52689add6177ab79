export * from './hold-clock';
export * from './render-page';
export * from './fake-server';
