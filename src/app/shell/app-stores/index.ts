export { appStorePage, googlePlayPage } from './store-pages';
