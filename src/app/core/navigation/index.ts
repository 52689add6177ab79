export * from './nav-service';
export * from './read-flag';
