export { PageComponent } from './page-component';
