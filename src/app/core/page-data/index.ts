export * from './resolver-loader';
