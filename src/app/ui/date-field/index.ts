export { DateFieldComponent } from './date-field-component';
