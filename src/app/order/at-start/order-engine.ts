// One chunk of what the start sets going.
export { ShopCartService } from '../cart';
export { CartStore } from '../params';
export { OrderService } from '../set-up';
