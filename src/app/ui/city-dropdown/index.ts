export { DropdownCityComponent } from './dropdown-city-component';
