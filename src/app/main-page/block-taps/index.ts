export * from './block-tap-service';
