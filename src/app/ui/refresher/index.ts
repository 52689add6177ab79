export { RefresherComponent, type RefreshEvent } from './refresher-component';
