export { DeleteButtonComponent } from './delete-button-component';
