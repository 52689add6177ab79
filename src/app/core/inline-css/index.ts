export * from './inline-css-component';
