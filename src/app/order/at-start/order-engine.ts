// The parts of the order engine that the start needs, gathered so that one `import()` fetches them all.
export { ShopCartService } from '../cart';
export { CartStore } from '../params';
export { OrderService } from '../set-up';
