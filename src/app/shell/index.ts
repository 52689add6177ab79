// The door of the shell for whatever is needed before the first screen.
export { AppErrorHandler } from './root/app-error-handler';
export { providePageScripts } from './page-scripts/page-scripts';
export { guardedBy, resolvedBy } from './routes/lazy-route-parts';
export { provideAreas } from './routes/provide-areas';
export type { TillCodes } from './sheets';
export { AppStartService } from './start/app-start-service';
export { SHOP, type Shop } from './start/shop';
export { RootComponent } from './root/root-component';
