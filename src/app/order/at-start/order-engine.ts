import type { Injector } from '@angular/core';
import { ChooseAddressService } from '../addresses';
import { CartTabs } from '../cart/cart-tabs';
import { CartStore } from '../params';
import { OrderService } from '../set-up';
import { ShopCartService } from '../shop-cart';

const LONGEST_WAIT_MS = 3000;

/** Loads the saved cart, and follows the order's place, type and time from now on. */
export async function startEngine(injector: Injector): Promise<CartStore> {
  const restored = injector.get(ShopCartService).init();
  injector.get(OrderService).init();
  await restored;
  injector.get(CartTabs).follow();
  // The shop opens after this wait at the latest, also when the request hangs. Pricing asks for the sale point again.
  const whoDelivers = injector.get(ChooseAddressService).completeDelivery().catch(console.warn);
  await Promise.race([whoDelivers, new Promise((resolve) => setTimeout(resolve, LONGEST_WAIT_MS))]);
  return injector.get(CartStore);
}
