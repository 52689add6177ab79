export { ShopCartService } from './shop-cart-service';
