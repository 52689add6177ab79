// For the pages of later areas, each of which brings its own resolver.
export { PageResolverBase } from './page-resolver-base';
export { PageResolverTarget } from './page-resolver-target';
export { StandingPages } from './standing-pages';
