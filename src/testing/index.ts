export * from './hold-clock';
export * from './render-page';
