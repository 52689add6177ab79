// The door of the shell for whatever is needed before the first screen.
export { AppErrorHandler } from './root/app-error-handler';
export { MAIN_PAGE, RouteTable } from './routes/route-table';
export { RootComponent } from './root/root-component';
