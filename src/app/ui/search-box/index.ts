export { SearchBoxComponent } from './search-box-component';
