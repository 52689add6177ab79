// One chunk of what the start sets going.
export { ShopCartService } from '../cart';
export { OrderService } from '../set-up';
