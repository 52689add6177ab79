export { injectOrderBrand } from './inject-order-brand';
