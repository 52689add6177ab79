// The door of the shell for whatever is needed before the first screen.
export { AppErrorHandler } from './root/app-error-handler';
export { providePageScripts } from './page-scripts/page-scripts';
export { MAIN_PAGE, RouteTable } from './routes/route-table';
export { AppStartService } from './start/app-start-service';
export { SHOP } from './start/shop';
export { RootComponent } from './root/root-component';
