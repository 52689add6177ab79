export { FieldComponent } from './field-component';
