// The door of the shell for whatever is needed before the first screen.
export { RootComponent } from './root/root-component';
export { RouteTable } from './routes/route-table';
