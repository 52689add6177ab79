// The page that `node scripts/bench-cart.mjs` measures: a cart of 200 lines that takes one more product. It never ships.
import { ApplicationRef, Component, inject, provideZonelessChangeDetection } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { provideRouter, withHashLocation } from '@angular/router';
import { provideKit } from '../app/core/kit';
import type { CartProductRecord } from '../app/core/order-records';
import { SettingsService } from '../app/core/storage';
import { OrderCartStateService } from '../app/order/params';
import { OrderService } from '../app/order/set-up';
import { ShopCartService } from '../app/order/shop-cart';

const LINES = 200;
const modifiers = Array.from({ length: 12 }, (_, id) => ({
  id: `m${id}`,
  name: `Добавка ${id}`,
  price: 20 + id,
}));

/** As large as a product of a real menu. */
const dish = (id: number): CartProductRecord => ({
  id: `dish-${id}`,
  external_id: `till-${id}`,
  name: `Сырники с малиной и сметаной, ${id}`,
  short_description: 'Три сырника из фермерского творога: сначала сковорода, потом печь. '.repeat(2),
  price: 390,
  price_unit: 'г',
  quantity_increment: 1,
  features: {
    s: { feature_id: 's', is_default: true, price_diff: 0 },
    l: { feature_id: 'l', is_default: false, price_diff: 40 },
  },
  images_url: ['https://pictures.example/a-long-address/of-a-picture/1.jpg'],
  modifiers: { groups: [{ id: 'toppings', modifiers }] },
});

@Component({ selector: 'app-root', template: '{{ cart.count }} · {{ cart.sum }}' })
class CartBench {
  protected readonly cart = inject(OrderCartStateService);
}

/** From the tap until the cart is summed, shown and reported. It is saved when the taps pause. */
async function addOne(app: ApplicationRef, cart: ShopCartService, id: number): Promise<void> {
  cart.handleAddItem({ product: dish(id), modifiers: { groups: { toppings: { m1: 1, m2: 0 } } } });
  app.tick();
  await afterMicrotasks();
}

function afterMicrotasks(): Promise<unknown> {
  const { port1, port2 } = new MessageChannel();
  return new Promise((resolve) => {
    port1.onmessage = resolve;
    port2.postMessage(null);
  });
}

async function start(): Promise<void> {
  localStorage.clear();
  const app = await bootstrapApplication(CartBench, {
    providers: [provideZonelessChangeDetection(), provideKit(), provideRouter([], withHashLocation())],
  });
  await app.injector.get(SettingsService).ready();
  const cart = app.injector.get(ShopCartService);
  await cart.init();
  app.injector.get(OrderService).init();
  for (let id = 0; id < LINES; id++)
    cart.add({ product: dish(id), modifiers: { groups: { toppings: { m1: 1 } } } });
  app.tick();
  // A new line and a further unit of an old one, in turn.
  const add = (run: number) => addOne(app, cart, run % 2 ? LINES + run : run);
  Object.assign(window, { addToCart: add, doNothing: afterMicrotasks });
}

start().catch((error: unknown) => console.error(error));
