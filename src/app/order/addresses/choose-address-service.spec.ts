/*
 * Runs the choice of a delivery address or sale point against a started order engine whose server
 * replies are scripted, and checks what ends up in the order. Each test starts the engine with its
 * shop settings and replies, drives ChooseAddressService, then reads the place state, the messages
 * shown in `said` or the requests in `server.calls`. What is remembered between orders lives
 * outside the services, so storage is emptied before each test, while a restart within a test
 * keeps it. Several tests hold replies back as open promises to fix the order in which answers
 * arrive.
 */
import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import {
  leaveApp,
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { GlobalWindow, OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { CartStateService, CartStore, OrderDateTimeStateService } from '../params';
import { ShopSettingsStore } from '../settings';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { ChooseAddressService, DeliveryAddressService, DeliveryAddressStateService } from '.';

/**
 * The spaces around the city are deliberate input: the one-line title is expected without them.
 * This address also has a block and a flat, which `work` lacks.
 */
const home = { id: 'home', city: ' Москва ', street: 'Ленина', house: '5', bld: '2', apartment: '10' };
const work = { id: 'work', city: 'Москва', street: 'Мира', house: '1' };

beforeEach(() => localStorage.clear());
// One test sets ORGANIZATION_ID to a brand that prints addresses differently, so it is unset again
// before the next test.
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

async function start(options: OrderEngineOptions = {}) {
  const app = await startOrderEngine(options);
  const place = app.get(OrderSalePointStateService);
  return { ...app, place, choose: app.get(ChooseAddressService) };
}

describe('a delivery address', () => {
  // With this flag an address is accepted after get-nearest-sale-point has answered. Without it no
  // request is made and the address goes straight into the order.
  const autodetecting = { ...OPEN_SHOP, is_salepoint_autodetecting: true };

  it('is applied and remembered for its city', async () => {
    const cities = { 1: 'Москва', 2: 'Казань' };
    const { choose, place } = await start({ shop: { ...OPEN_SHOP, cities } });
    place.setCityId('1');
    await choose.setDeliveryAddress(home);
    expect(place.deliveryAddressId).toBe('home');
    place.setDeliveryAddressId(null);
    place.setCityId('2');
    // Nothing is stored under the second city, and a record kept under a city name does not count
    // for other cities, so this call finds no address and changes nothing.
    await choose.setDeliveryAddress();
    expect(place.deliveryAddressId).toBeNull();
    place.setCityId('1');
    await choose.setDeliveryAddress();
    expect(place.deliveryAddressId).toBe('home');
  });

  // The last column is what remains when the refused address is the one already in the order. A
  // definite "no" empties it, but a broken connection proves nothing about the address, so there
  // `work` stays.
  it.each<[string, OrderEngineOptions['replies'], string, string | null]>([
    [
      'nobody delivers there',
      { 'get-nearest-sale-point': { result: { id: 'centre' } } },
      'Данная торговая точка не поддерживает доставку',
      null,
    ],
    [
      'the server refuses',
      { 'get-nearest-sale-point': { success: false } },
      'К сожалению, сейчас мы закрыты',
      null,
    ],
    ['nobody answers', { 'get-nearest-sale-point': 0 }, 'Проверьте стабильность подключения', 'work'],
  ])('is not taken when %s, and the buyer hears why', async (_case, replies, text, left) => {
    // Delivery is served by `served` alone, so the answer `centre` in the first case names a real
    // sale point that still may not deliver.
    const delivery_payment_groups = [{ delivery: true, sale_point_ids: ['served'] }];
    const shop = { ...autodetecting, is_individual_delivery_payment: true, delivery_payment_groups };
    const { choose, get, place, said } = await start({ shop, replies });
    place.setDeliveryAddressId('work');
    place.setDeliverySalePointId('near work');
    const hours = { in_work: { mon: true } };
    get(OrderDateTimeStateService).setDeliverySalePointOrderTime(hours);
    await choose.setDeliveryAddress(home);
    expect([place.deliveryAddressId, said.length]).toEqual(['work', 1]);
    expect(JSON.stringify(said)).toContain(text);
    // A refusal of `home` must leave the whole delivery of `work` alone. The sale point and hours
    // belong to the address, and losing them would leave an order whose server is unknown.
    expect([place.deliverySalePointId, get(OrderDateTimeStateService).deliverySalePointOrderTime]).toEqual([
      'near work',
      hours,
    ]);
    await choose.setDeliveryAddress(work); // an order that goes there already must not go
    expect(place.deliveryAddressId).toBe(left);
  });

  /** The server brings back another address than the saved one, and this is its answer to who serves that. */
  async function restartWith(nearest: object | number) {
    const first = await start({
      shop: autodetecting,
      replies: { 'get-nearest-sale-point': { result: { id: 'near home' } } },
    });
    await first.choose.setDeliveryAddress(home);
    await leaveApp();
    // Drops the injector with all its services, so the second start has to rebuild its state from
    // storage and from the get-state reply.
    TestBed.resetTestingModule();
    const replies = {
      'get-state': { type: 'delivery', address_id: 'work' },
      'get-nearest-sale-point': nearest,
      'shop-place-order': { order_id: 'o1' },
    };
    const app = await start({ shop: autodetecting, replies });
    // completeDelivery() rejects when the answer is lost. That is an expected case here, and the
    // callers check the state that it leaves behind.
    await app.choose.completeDelivery().catch(() => undefined);
    return { ...app, delivery: () => [app.place.deliveryAddressId, app.place.deliverySalePointId] };
  }

  // An empty reply has no result, so the sale point id becomes an empty string. That means "nobody
  // delivers", unlike null, which means "not known yet", and the address is removed.
  it.each<[string, object, unknown[]]>([
    ['has its sale point asked for', { result: { id: 'near work' } }, ['work', 'near work']],
    ['is forgotten when nobody serves it', {}, [null, null]],
  ])('that the server brings back in place of the saved one %s', async (_case, nearest, expected) => {
    expect((await restartWith(nearest)).delivery()).toEqual(expected);
  });

  // A refusal counts as a lost answer here, unlike for an address the buyer has just picked:
  // completing a restored delivery keeps the address whatever the error, and leaves the sale point
  // null so that the next call asks again.
  it.each([0, 500, { success: false }])(
    'outlives a lost answer and a closed shop (%j), and no order goes before it is known who serves it',
    async (lost) => {
      const { cart, order, said, server, delivery, get } = await restartWith(lost);
      cart.add({ product: product('tea') });
      const line = { product: { allowed_physical_sale_points: [{ id: 'near work' }] } };
      // While the server is unknown, a dish limited to certain sale points must not be ruled out,
      // and the address still counts as filled in.
      expect([order.isExcludedInDelivery(line), get(CartStore).isAddressEmpty]).toEqual([false, false]);
      expect([await cart.placeOrder(true), delivery(), said.length]).toEqual([false, ['work', null], 1]);
      const { calls } = server;
      const asked = () => calls.filter(({ endpoint }) => endpoint === 'get-nearest-sale-point').length;
      const before = asked();
      get(OrderTypeStateService).setType(new OrderType(20)); // a take-away has nothing to do with it
      // The sale point is still null at this point, but isServerUnknown also requires the delivery
      // type, so the count of requests must stay the same.
      await cart.remoteCalcCart();
      expect(asked()).toBe(before);
      get(OrderTypeStateService).setType(new OrderType(10));
      server.replies['get-nearest-sale-point'] = { result: { id: 'near work' } };
      // The order itself triggers the repeated question. The total of one message shows that the
      // successful retry added none.
      expect([await cart.placeOrder(true), said.length]).toEqual([true, 1]);
      const sent = server.calls.filter(({ endpoint }) => endpoint === 'shop-place-order');
      // The expected array has one element, so this also proves that the first, refused attempt
      // sent no order to the server.
      expect(sent).toMatchObject([{ body: { physical_sale_point_id: 'near work' } }]);
    },
  );

  it('of which nobody says who serves it holds up no take-away', async () => {
    // This promise stays open for good, so any code that waits for the answer without a way out
    // would hang the test.
    const replies = { 'get-nearest-sale-point': () => new Promise<object>(() => undefined) };
    const { choose, place, get, cart } = await start({ shop: autodetecting, replies });
    get(OrderTypeStateService).setType(new OrderType(10));
    place.setDeliveryAddressId('home');
    place.setDeliverySalePointId(null);
    // Not awaited, because it cannot finish. It leaves a pending request behind, which the change
    // to a take-away must not wait for.
    void choose.completeDelivery();
    get(OrderTypeStateService).setType(new OrderType(20));
    await cart.remoteCalcCart();
    expect(get(CartStateService).loading).toBe(false);
  });

  it('that the buyer has deleted is not offered to the next order', async () => {
    const { choose, place } = await start();
    await choose.setDeliveryAddress(home);
    // Deleting an address that the order does not use must leave the order as it is. Deleting the
    // one in use clears both the order and the remembered record, so the later call without an
    // address finds nothing.
    await choose.forgetDeliveryAddress('work');
    expect(place.deliveryAddressId).toBe('home');
    await choose.forgetDeliveryAddress('home');
    await choose.setDeliveryAddress();
    expect(place.deliveryAddressId).toBeNull();
  });

  it('that was deleted on another device leaves the order; one that was chosen meanwhile stays', async () => {
    // Replaced by the resolver of the newest list request. Until a request has started it does
    // nothing, and a reply given then would be lost.
    let answer = (_reply: object) => {};
    const replies = {
      'shop-shipping-address-list': () => new Promise<object>((resolve) => (answer = resolve)),
    };
    const { choose, place } = await start({ replies });
    const load = async (meanwhile: () => unknown = () => undefined) => {
      // A new instance for each load, built inside an injection context because `inject()` works
      // only there.
      const list = TestBed.runInInjectionContext(() => new DeliveryAddressStateService());
      const loading = list.fetchDeliveryAddresses(true, TestBed.inject(DestroyRef));
      // Gives the request time to reach the scripted server, so that `meanwhile` runs while the
      // list is under way and `answer` is the real resolver.
      await new Promise((resolve) => setTimeout(resolve, 50));
      await meanwhile();
      answer({ list: [work] });
      await loading;
      return place.deliveryAddressId;
    };
    await choose.setDeliveryAddress(work);
    // The list has only `work`, yet `home` stays because it was chosen after the request began. In
    // the next load `home` was there from the start, so its absence means that it was deleted.
    expect(await load(() => choose.setDeliveryAddress(home))).toBe('home');
    expect(await load()).toBeNull();
    await choose.setDeliveryAddress();
    expect(place.deliveryAddressId).toBeNull();
  });

  it('that was chosen later wins over a slow answer for the earlier one', async () => {
    const answers: ((reply: object) => void)[] = [];
    const replies = {
      'get-nearest-sale-point': () => new Promise<object>((resolve) => answers.push(resolve)),
    };
    const { choose, place } = await start({ shop: autodetecting, replies });
    const both = [choose.setDeliveryAddress(home), choose.setDeliveryAddress(work)];
    // Both requests must be out before they are answered by index, since answers[1] belongs to
    // `work`.
    await vi.waitFor(() => expect(answers.length).toBe(2));
    answers[1]({ result: { id: 'near work' } });
    await both[1];
    // The late reply finds that a newer choice has begun and returns before it writes anything, so
    // neither the address nor its sale point is overwritten.
    answers[0]({ result: { id: 'near home' } });
    await both[0];
    expect([place.deliveryAddressId, place.deliverySalePointId]).toEqual(['work', 'near work']);
  });

  it('that the buyer is choosing is not overtaken by the remembered one', async () => {
    let answer = (_reply: object) => {};
    const replies = { 'get-nearest-sale-point': () => new Promise<object>((resolve) => (answer = resolve)) };
    const { choose, place } = await start({ shop: autodetecting, replies });
    choose.setStoragePoint('lastDeliveryAddresses', home);
    // The first call registers its pending choice before it returns, and the second, having no
    // address, joins that promise. A request of its own would replace `answer` and leave the first
    // one unanswered.
    const both = [choose.setDeliveryAddress(work), choose.setDeliveryAddress()];
    await new Promise((resolve) => setTimeout(resolve, 50));
    answer({ result: { id: 'near work' } });
    await Promise.all(both);
    expect(place.deliveryAddressId).toBe('work');
  });

  it('reads on one line; one brand keeps the house in the street', async () => {
    const { get } = await start();
    expect(get(DeliveryAddressService).getAddressTitle([work, home], 'home')).toBe(
      'Москва, Ленина 5к2, кв. 10',
    );
    // The separate house number 1 is left out for this brand, while the space after the street
    // remains.
    get(GlobalWindow).ORGANIZATION_ID = BRANDS.anvessa;
    expect(get(DeliveryAddressService).prettyPrint(work)).toBe('Москва, Мира ');
  });
});

describe('a sale point', () => {
  // The schedule is invalid JSON on purpose: the sale point must still be usable, with no hours
  // instead of an error.
  const serving = { ...OPEN_SALE_POINT, order_types_payment: { preorder: true }, order_time: '{broken' };

  // The sale point takes one order type. Code 20 is turned down while the shop sets payment for
  // each type, and accepted when that setting is off, because the types are then not compared.
  it.each<[string, number, boolean, string | undefined]>([
    ['serves the type', 30, true, 'centre'],
    ['does not serve the type', 20, true, undefined],
    ['need not be asked', 20, false, 'centre'],
  ])('is taken for the order when it %s', async (_case, code, is_individual_delivery_payment, chosen) => {
    const { choose, place, get } = await start({ shop: { ...OPEN_SHOP, is_individual_delivery_payment } });
    get(OrderTypeStateService).setType(new OrderType(code));
    await choose.setSalePoint(serving);
    expect(place.orderSalePoint?.id).toBe(chosen);
    expect(place.orderSalePoint?.order_time ?? null).toBeNull();
    // The order and the memory agree: a sale point that was turned down is not remembered either,
    // or it would come back with the next order.
    expect(choose.getStoragePoint('lastSalePoints')?.id).toBe(chosen);
  });

  it.each([
    ['one that takes them stays', { takeaway: true, preorder: true }, 'centre'],
    ['one that does not leaves the order', { takeaway: true }, undefined],
    ['one of which the shop does not say it stays', undefined, 'centre'],
  ])('holds for the orders that it takes: with another type %s', async (_, order_types_payment, left) => {
    const { place, get } = await start({ shop: { ...OPEN_SHOP, is_individual_delivery_payment: true } });
    place.setOrderSalePoint({ ...OPEN_SALE_POINT, order_types_payment });
    const typeState = get(OrderTypeStateService);
    for (const code of [20, 10, 20]) typeState.setType(new OrderType(code)); // a look at a delivery changes nothing
    expect(place.orderSalePoint?.id).toBe('centre');
    // No sale point is chosen here. The change of type alone must drop one that does not take the
    // new type.
    typeState.setType(new OrderType(30));
    expect(place.orderSalePoint?.id).toBe(left);
  });

  // A take-away wins even when other types are on offer. Without it the last remaining type that
  // is no delivery is used.
  it.each([
    ['a take-away', { is_preorder_enabled: true, is_booking_enabled: true }, 'takeaway'],
    ['what the shop has instead', { is_take_away_enabled: false, is_preorder_enabled: true }, 'preorder'],
  ])('that the guest chooses for a delivery makes it %s', async (_case, offers, type) => {
    const { choose, get } = await start({ shop: { ...OPEN_SHOP, ...offers } });
    get(OrderTypeStateService).setType(new OrderType(10));
    await choose.setSalePoint(OPEN_SALE_POINT);
    expect(get(OrderTypeStateService).type?.value).toBe(type);
  });

  it('comes back with the hours that the shop has sent last, those of the evening too', async () => {
    // Main hours come as plain strings and additional ones as arrays, so the merge has to handle
    // both forms: closing at '14' and ['23'] becomes ['14', '23'].
    const hours = (open: string | string[], close: string | string[]) => ({
      in_work: { mon: true },
      time_start_hours: { mon: open },
      time_start_minutes: { mon: Array.isArray(open) ? ['00'] : '00' },
      time_end_hours: { mon: close },
      time_end_minutes: { mon: Array.isArray(close) ? ['00'] : '00' },
    });
    const order_time = JSON.stringify(hours('08', '14'));
    const order_time_additional = JSON.stringify(hours(['17'], ['23']));
    const sale_points = [{ ...OPEN_SALE_POINT, order_time, order_time_additional }];
    const { choose, place, get } = await start({ shop: { ...OPEN_SHOP, sale_points } });
    get(OrderTypeStateService).setType(new OrderType(20));
    // The remembered copy lacks the new hours. Finding them in the order proves that the shop's
    // current record is used, not the stored one.
    choose.setStoragePoint('lastSalePoints', OPEN_SALE_POINT);
    await choose.setSalePoint();
    expect(place.orderSalePoint?.order_time).toMatchObject({ time_end_hours: { mon: ['14', '23'] } });
  });

  it('of a table is not that of the next take-away', async () => {
    const table = { ...OPEN_SALE_POINT, id: 'of the table' };
    const { choose, place, get } = await start({
      shop: { ...OPEN_SHOP, sale_points: [OPEN_SALE_POINT, table] },
    });
    get(OrderTypeStateService).setType(new OrderType(20));
    await choose.setSalePoint(OPEN_SALE_POINT);
    get(OrderStateService).setDeskNumber('7');
    get(OrderStateService).setPhysicalSalePoint(table);
    // The table's sale point goes before the remembered one, and is not stored. That is why
    // `centre` returns as soon as the desk number is emptied.
    await choose.setSalePoint();
    expect(place.orderSalePoint?.id).toBe('of the table');
    get(OrderStateService).setDeskNumber('');
    await choose.setSalePoint();
    expect(place.orderSalePoint?.id).toBe('centre');
  });

  // Two sale points are needed, because a single one would be taken without regard to what is
  // remembered.
  const twoCafes = {
    shop: { ...OPEN_SHOP, sale_points: [OPEN_SALE_POINT, { ...OPEN_SALE_POINT, id: 'park' }] },
  };

  it('that the shop no longer has does not come back, except for the only one that it has', async () => {
    const { choose, place, get } = await start(twoCafes);
    get(OrderTypeStateService).setType(new OrderType(20));
    // An explicit choice is not checked against the shop's list, so it enters the order and the
    // memory. The next call looks its id up in the list and finds nothing.
    await choose.setSalePoint({ ...OPEN_SALE_POINT, id: 'closed for good' });
    await choose.setSalePoint();
    expect(place.orderSalePoint).toBeNull();
    get(ShopSettingsStore).setData(OPEN_SHOP);
    await choose.setSalePoint();
    expect(place.orderSalePoint?.id).toBe('centre');
  });

  it('that was chosen before there was a brand serves every brand, until one has its own', async () => {
    const { choose, place, get } = await start(twoCafes);
    get(OrderTypeStateService).setType(new OrderType(20));
    await choose.setSalePoint(OPEN_SALE_POINT);
    // The choice was stored under the key "null". It counts for `pizza` as long as that is the
    // sole key and the shop has fewer than two brands.
    place.setBrandId('pizza');
    expect(choose.getStoragePoint('lastSalePoints')?.id).toBe('centre');
    // Even an empty record under `pizza` ends the fallback: the keys are now "null" and "pizza",
    // so the earlier choice no longer applies.
    choose.setStoragePoint('lastSalePoints', null);
    await choose.setSalePoint();
    expect(place.orderSalePoint).toBeNull();
  });
});

it('each brand has its own cafés, also after the guest has left it or the app', async () => {
  const sale_points = ['north', 'south'].map((id) => ({ ...OPEN_SALE_POINT, id }));
  const brands = ['pizza', 'sushi'].map((id) => ({ id, name: id }));
  const options: OrderEngineOptions = {
    shop: { ...OPEN_SHOP, sale_points, brands, is_brands_enabled: true, is_salepoint_autodetecting: true },
    replies: {
      'get-nearest-sale-point': ({ body }) => ({
        result: { id: `brings ${(body as { brand_id: string }).brand_id}` },
      }),
    },
  };
  const { choose, place, get } = await start(options);
  const setType = (code: number) => get(OrderTypeStateService).setType(new OrderType(code));
  const enter = async (brand: string) => {
    // Leaving first matters: entering the brand that the order already has returns early, and the
    // place would not be chosen anew.
    await choose.takeBrand(null); // the main page
    await choose.takeBrand(brand);
    // takeBrand() does not await the choice of a sale point, but that choice is written before its
    // first pause, so it can be read here.
    return place.orderSalePoint?.id;
  };
  setType(20);
  await enter('pizza');
  await choose.setSalePoint(sale_points[0]);
  expect([await enter('pizza'), await enter('sushi')]).toEqual(['north', undefined]);
  await choose.setSalePoint(sale_points[1]);
  expect([await enter('pizza'), await enter('sushi')]).toEqual(['north', 'south']);

  setType(10);
  await choose.setDeliveryAddress(home);
  expect(place.deliverySalePointId).toBe('brings sushi');
  await enter('pizza');
  // A new brand keeps the address but discards who serves it, and entering waits for the new
  // answer, which is why the sale point has changed.
  expect([place.deliveryAddressId, place.deliverySalePointId]).toEqual(['home', 'brings pizza']);

  choose.forgetPlaces();
  setType(20);
  // `south` was remembered for this brand before. Its absence shows that forgetting covers all
  // brands, not just the current one.
  expect(await enter('sushi')).toBeUndefined();
});
