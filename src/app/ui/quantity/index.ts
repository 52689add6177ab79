export { QuantityIncrementerComponent } from './quantity-incrementer-component';
