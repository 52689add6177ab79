export { FieldComponent } from './field-component';
export { LockedDirective } from './locked-directive';
