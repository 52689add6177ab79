export { RegisteredDeskProductListComponent } from './registered-desk-product-list-component';
export { RelliskPriceComponent } from './rellisk-price-component';
