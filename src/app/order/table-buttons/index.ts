export { RegisteredDeskButtonsComponent } from './registered-desk-buttons-component';
