export * from './inline-css-component';
export * from './safe-html-pipe';
