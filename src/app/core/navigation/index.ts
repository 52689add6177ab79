export * from './nav-service';
export * from './read-flag';
export * from './text-links-service';
