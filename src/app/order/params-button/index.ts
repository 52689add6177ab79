export { OrderParamsButtonComponent } from './order-params-button-component';
