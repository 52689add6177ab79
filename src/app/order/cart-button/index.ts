export { ShopCartButtonComponent } from './shop-cart-button-component';
