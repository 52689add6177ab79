import type { Injector } from '@angular/core';
import { ChooseAddressService } from '../addresses';
import { CartTabs } from '../cart/cart-tabs';
import { CartStore } from '../params';
import { OrderService } from '../set-up';
import { ShopCartService } from '../shop-cart';

/** Loads the saved cart, and follows the order's place, type and time from now on. */
export async function startEngine(injector: Injector): Promise<CartStore> {
  const restored = injector.get(ShopCartService).init();
  injector.get(OrderService).init();
  await restored;
  injector.get(CartTabs).follow();
  await injector.get(ChooseAddressService).waitForDelivery();
  return injector.get(CartStore);
}
