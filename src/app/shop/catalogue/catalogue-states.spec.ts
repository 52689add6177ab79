/*
 * Checks the two catalogue state services against a started order engine whose server replies are
 * laid down per test. `open` makes new instances of both in an injector below the engine's, so
 * they share its cart, order and cache services. A test then changes the order through the
 * engine's services, calls a fetch and compares the state, the alerts in `said` or the requests in
 * `server.calls`. Place changes reach the server through `OrderTelling`, and several tests turn on
 * whether that has happened before the products are asked for.
 */
import { createEnvironmentInjector, DestroyRef, EnvironmentInjector } from '@angular/core';
import { describe, expect, it, vi } from 'vitest';
import { holdClock, type ServerCall } from '../../../testing';
import { type OrderEngineOptions, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import { ApiRequestDelay } from '../../core/start';
import { OrderStateService } from '../../core/store';
import { OrderTelling } from '../../order/telling';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { CategoryListStateService } from './category-list-state-service';
import { ProductListStateService } from './product-list-state-service';

const ROOT = 'shop-root-category-list-page';
const PAGE = 'shop-product-list-page';
const asked = ({ body }: ServerCall) => body as { category_id: string; physical_sale_point_id?: string };
/**
 * A record, as the server sends products. Integer-like keys are listed first and rising, whatever
 * the order of the arguments: ids '7' and '3' come out as 3, 7.
 */
const byId = (...products: { id: string; [field: string]: unknown }[]) =>
  Object.fromEntries(products.map((product) => [product.id, product]));

async function open(replies: OrderEngineOptions['replies']) {
  const engine = await startOrderEngine({ replies });
  // Neither service is provided in root, so the page's injector has to list them. Its own
  // DestroyRef goes along with the fetches, and the zero replaces the delay before a request, so
  // that tests need not wait for it.
  const page = createEnvironmentInjector(
    [CategoryListStateService, ProductListStateService, { provide: ApiRequestDelay, useValue: 0 }],
    engine.get(EnvironmentInjector),
  );
  const [root, products] = [page.get(CategoryListStateService), page.get(ProductListStateService)];
  return { ...engine, root, products, destroyRef: page.get(DestroyRef) };
}

describe('the first level of the catalogue', () => {
  // Sent as a, 10, 9, b and expected as 9, 10, a, b. Only 'a' has a picture of its own; the other
  // three must borrow.
  const category_list = [{ id: 'a', raw_image_url: 'own' }, { id: '10' }, { id: '9' }, { id: 'b' }];
  // One page per way of borrowing: '10' takes the picture of product 3, which is listed before 7;
  // '9' has no products and falls back on its sub-category; 'b' has neither and stays blank.
  const pages: Record<string, object> = {
    10: { product_list: byId({ id: '7', full_image_url: 'second' }, { id: '3', full_image_url: 'product' }) },
    9: { product_list: [], category_list: [{ raw_image_url: 'sub-category' }] },
    b: { product_list: null, category_list: null },
  };
  const shown = (root: CategoryListStateService) =>
    root.categoryList?.map(({ id, raw_image_url }) => `${id}:${raw_image_url ?? ''}`);

  it('lists numeric ids first, also before it has borrowed the missing pictures', async () => {
    const { root, destroyRef } = await open({
      [ROOT]: { category_list },
      [PAGE]: (call) => pages[asked(call).category_id],
      'main-page': { card: { balance_total: 40 } },
    });
    await root.fetchCatalog(false, destroyRef);
    // `fetchCatalog` does not wait for the borrowing, so the list is first seen with blanks; the
    // completed one has to be polled for.
    expect(shown(root)).toEqual(['9:', '10:', 'a:own', 'b:']);

    const completed = ['9:sub-category', '10:product', 'a:own', 'b:'];
    await vi.waitFor(() => expect(shown(root)).toEqual(completed));
    await vi.waitFor(() => expect(root.balance).toBe(40));

    // The forced reply again lacks the pictures. They are filled in from the list in the state
    // before it is replaced, which is why this needs no polling.
    await root.fetchCatalog(true, destroyRef);
    expect(shown(root)).toEqual(completed); // what was borrowed before stays in sight
  });

  it('says that the bonuses cannot be had, but not over an order that has changed them', async () => {
    const { root, destroyRef, said } = await open({ 'main-page': { success: false } });
    // `said` keeps growing, so the quiet update must come first: 0 alerts after it, then 1 after
    // the ordinary load. Both calls still reject.
    for (const isUpdate of [true, false]) {
      await expect(root.fetchMainPageData(isUpdate, destroyRef)).rejects.toBeTruthy();
      expect(said).toHaveLength(isUpdate ? 0 : 1);
    }
  });

  it('stays as it is, and tells the guest nothing, when one picture cannot be had', async () => {
    // Keeps the expected error out of the test's output, and shows when the failed borrowing has
    // come to its end.
    const logged = vi.spyOn(console, 'error').mockReturnValue();
    const { root, destroyRef, said } = await open({
      [ROOT]: { category_list },
      // Only '9' fails, while '10' and 'b' get a page with a picture. `Promise.all` rejects as a
      // whole, so these two stay blank as well.
      [PAGE]: (call) => (asked(call).category_id === '9' ? { success: false } : pages[10]),
    });
    await root.fetchCatalog(false, destroyRef);
    await vi.waitFor(() => expect(logged).toHaveBeenCalled());
    await settle();

    expect({ shown: shown(root), said }).toEqual({ shown: ['9:', '10:', 'a:own', 'b:'], said: [] });
  });
});

describe('the products of a category', () => {
  const modifiers = { groups: [{ id: 'milk', modifiers: [{ id: 'oat' }, { id: 'cow' }] }] };
  const modifiers_info = { oat: { name: 'Овсяное', price: 60 }, cow: { name: 'Коровье', price: 0 } };
  // String ids keep this order: tart, bun, latte. 'bun' has no `active` at all and counts as not
  // on sale, like 'tart'.
  const product_list = byId(
    { id: 'tart', active: false },
    { id: 'bun', image_url: 'bun.png' },
    { id: 'latte', active: true, modifiers, modifiers_info },
  );

  it('begin with those on sale, show a lone picture, and teach the cart the prices of modifiers', async () => {
    const { products, cart, destroyRef } = await open({ [PAGE]: { product_list } });
    await products.fetchProductList({ categoryId: '7', destroyRef });

    // 'latte' moves to the front; the sort is stable, so 'tart' stays before 'bun'.
    expect(products.productList.map(({ product }) => product.id)).toEqual(['latte', 'tart', 'bun']);
    // 'bun' has an `image_url` but no `images_url`, so the single picture is used. 400 is the
    // card's 200 times its coefficient 2.
    expect(products.productList[2].pictures).toEqual([expect.stringContaining('400x400.jpg/bun.png')]);
    // The product itself costs 0, so the sum is two portions of oat at 60 each. The cart knows
    // that price only because making the rows passed on `modifiers_info`.
    expect(cart.costOf({ product: { price: 0 }, modifiers: { groups: { milk: { oat: 2 } } } })).toBe(120);
  });

  it('are those of the menu that the guest is in, also where another has the same category', async () => {
    const { products, destroyRef, get } = await open({
      // The product is named after the showcase in the request, so a reply remembered for the
      // first menu would show up under the second.
      [PAGE]: ({ body }) => ({
        product_list: byId({ id: `of ${(body as { product_showcase_id?: string }).product_showcase_id}` }),
      }),
    });
    const seen: string[] = [];
    for (const showCaseId of ['delivery', 'hall']) {
      get(OrderStateService).setShowCaseId(showCaseId);
      await products.fetchProductList({ categoryId: '7', destroyRef });
      seen.push(products.productList[0].product.id);
    }

    expect(seen).toEqual(['of delivery', 'of hall']);
  });

  it('have their modifiers by name in the slider', async () => {
    const { products, destroyRef } = await open({ [PAGE]: { product_list } });
    const rows = await products.fetchSliderProductList({ categoryId: '7', destroyRef });

    // The slider does not sort products, hence 'latte' is still at index 2. The names come from
    // `modifiers_info`, and their alphabetical order reverses the one sent, oat before cow.
    expect(rows[2].product.modifiers.groups?.[0].modifiers).toMatchObject([
      { name: 'Коровье' },
      { name: 'Овсяное' },
    ]);
  });

  it('are remembered for each place of the order, and only once the server has heard of it', async () => {
    const { products, destroyRef, get, server } = await open({ [PAGE]: { product_list }, 'set-state': 0 });
    const telling = get(OrderTelling);
    // Loads the category once more and gives the running total of product requests in this test: a
    // number that does not rise means that the reply came from memory.
    const timesAsked = async () => {
      await products.fetchProductList({ categoryId: '7', destroyRef });
      return server.calls.filter(({ endpoint }) => endpoint === PAGE).length;
    };
    get(OrderTypeStateService).setType(new OrderType(20, 'Самовывоз'));
    get(OrderSalePointStateService).setOrderSalePoint({ id: 'park', name: 'park' });
    await expect(telling.settle()).rejects.toBeTruthy();
    // The server has not accepted the place, so nothing is remembered and both loads send a
    // request.
    expect([await timesAsked(), await timesAsked()]).toEqual([1, 2]);
    server.replies['set-state'] = {};
    await telling.settle();
    // Now the place is known: the first load asks and is remembered, the second is answered from
    // memory. The next place starts anew with a fourth request.
    expect([await timesAsked(), await timesAsked()]).toEqual([3, 3]);
    get(OrderSalePointStateService).setOrderSalePoint({ id: 'centre', name: 'centre' });
    await telling.settle();
    expect(await timesAsked()).toBe(4);
    server.replies['set-state'] = 0;
    get(OrderSalePointStateService).setBrandId('tea-house'); // the request names its menu
    await expect(telling.settle()).rejects.toBeTruthy();
    // This telling fails too, yet the second load is answered from memory, unlike at the start,
    // where no brand was set.
    expect([await timesAsked(), await timesAsked()]).toEqual([5, 5]);
  });

  // `goOn` either answers the held request or leaves it open; `wait` is the time that must then
  // pass until the products are asked for.
  it.each<[string, (answer: (reply: object) => void) => void, number]>([
    ['once the server has heard of the place', (answer) => answer({}), 0],
    ['after 10 s, if it does not say that it has', () => undefined, 10_000],
  ])('are asked for %s', async (_case, goOn, wait) => {
    const { products, destroyRef, get, server } = await open({ [PAGE]: { product_list } });
    const timesAsked = () => server.calls.filter(({ endpoint }) => endpoint === PAGE).length;
    // Settled before the clock is held, so that the change of place below is what the products
    // wait for.
    await get(OrderTelling).settle();
    const clock = holdClock('2025-12-26T12:00');
    // Resolves with the function that answers `set-state`, once that request has been sent. The
    // reply stays open until the test calls it.
    const posted = new Promise<(reply: object) => void>((resolve) => {
      server.replies['set-state'] = () => new Promise((answer) => resolve(answer));
    });
    get(OrderSalePointStateService).setOrderSalePoint({ id: 'park', name: 'park' });
    await clock.pass(100); // the guest goes back to the menu
    void products.fetchProductList({ categoryId: '7', destroyRef });
    await clock.pass(2900);
    // 3 s after the change of place and 2.9 s after the load began, the products are still held
    // back.
    expect(timesAsked()).toBe(0);
    goOn(await posted);
    await clock.pass(wait);
    expect(timesAsked()).toBe(1);
    void products.fetchProductList({ categoryId: '8', destroyRef }); // has no wait of its own
    await clock.pass(100);
    expect(timesAsked()).toBe(2);
  });

  it('do not tell the server a place that another tab may have changed', async () => {
    const { products, destroyRef, get, server } = await open({ [PAGE]: { product_list } });
    get(OrderSalePointStateService).setOrderSalePoint({ id: 'park', name: 'park' });
    await get(OrderTelling).settle();
    get(OrderTelling).forget();
    // Emptied in place, so the list holds just the calls made from here on; a repeated `set-state`
    // would appear in it.
    server.calls.length = 0;
    await products.fetchProductList({ categoryId: '7', destroyRef });
    expect(server.calls.map(({ endpoint }) => endpoint)).toEqual([PAGE]);
  });

  it('are remembered for each sale point, apart from a showcase of the same id', async () => {
    const { root, products, destroyRef, get, server } = await open({
      [ROOT]: { category_list: [] },
      [PAGE]: (call) => ({ product_list: byId({ id: `of ${asked(call).physical_sale_point_id}` }) }),
      'set-state': {},
    });
    // The same id as the category below: the root list is loaded under showcase '7' first, and its
    // reply must not be taken for that of category '7'.
    get(OrderStateService).setShowCaseId('7');
    get(OrderTypeStateService).setType(new OrderType(20, 'Самовывоз'));
    await root.fetchCatalog(false, destroyRef);
    const seen: string[] = [];
    // 'centre' comes twice: its second load must bring its own products again from memory, so
    // three loads make two requests. The empty root list borrows no pictures, which would add to
    // that count.
    for (const id of ['centre', 'park', 'centre']) {
      get(OrderSalePointStateService).setOrderSalePoint({ id, name: id });
      await get(OrderTelling).settle();
      seen.push((await products.fetchSliderProductList({ categoryId: '7', destroyRef }))[0].product.id);
    }

    expect(seen).toEqual(['of centre', 'of park', 'of centre']);
    expect(server.calls.filter(({ endpoint }) => endpoint === PAGE)).toHaveLength(2);
  });
});
