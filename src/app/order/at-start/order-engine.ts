import type { Injector } from '@angular/core';
import { ChooseAddressService } from '../addresses';
import { CartTabs } from '../cart/cart-tabs';
import { CartStore } from '../params';
import { OrderService } from '../set-up';
import { ShopCartService } from '../shop-cart';

/** Loads the saved cart, and follows the order's place, type and time from now on. */
export async function startEngine(injector: Injector): Promise<CartStore> {
  const cart = injector.get(ShopCartService);
  const restored = cart.init();
  const order = injector.get(OrderService);
  order.init();
  const places = injector.get(ChooseAddressService);
  void places.waitForDelivery(); // beside the other questions of the start
  await restored;
  await order.setBrandOfCart(true); // nobody has asked yet
  injector.get(CartTabs).follow();
  await places.waitForDelivery();
  cart.followOrder();
  return injector.get(CartStore);
}
