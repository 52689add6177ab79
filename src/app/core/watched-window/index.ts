export { WatchedWindowService, type Watcher } from './watched-window-service';
