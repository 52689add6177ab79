export { ShopAtStart } from './shop-at-start';
