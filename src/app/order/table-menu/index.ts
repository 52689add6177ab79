export { RegisteredDeskProductListComponent } from './registered-desk-product-list-component';
