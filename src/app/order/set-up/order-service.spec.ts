/*
 * Runs the set-up of an order against real services from `TestBed`, with the buyer scripted by
 * `startOrderEngine`. A function in `sheets` plays what the buyer does in the modal of that name,
 * and `answer` is the reply to a question. The tests then compare what was recorded: `opened` for
 * modals, `went` for pages, `ask` for questions, together with the state left in the stores. Much
 * of the state is set by hand before the call under test, so the order of the setters and of
 * `settle` matters.
 */
import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import { AuthService } from '../../core/identity';
import { NavigationActionCode, OrderType } from '../../core/platform';
import { GlobalWindow } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { DeliveryOverrideService } from '../override';
import { CartStateService, CartStore, OrderCartStateService, OrderDateTimeStateService } from '../params';
import { ShopSettingsStore } from '../settings';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';

const delivery = new OrderType(OrderType.TYPE_DELIVERY, 'Доставка');
const takeAway = new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз');
/**
 * Builds the only part of a product that `OrderService` reads. Without arguments the list is
 * empty, which counts as sold everywhere, so `row()` never leads to a question about the place.
 */
const row = (...places: { id: string; amount?: number | string }[]) => ({
  product: { allowed_physical_sale_points: places },
});

beforeEach(() => localStorage.clear());
// `tap` below sets this id before it resets the testing module, so the value outlives an injector
// and has to be removed by hand. `void` keeps the hook from returning anything.
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

describe('before a product goes into the cart', () => {
  // Plays a buyer who completes the sheet. The `true` matters: `setupOrderType` goes on only when
  // the modal resolves to exactly `true`, even if a type has been set by then.
  const chooseTakeAway = () => {
    TestBed.inject(OrderTypeStateService).setType(takeAway);
    TestBed.inject(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    return true;
  };

  it('the buyer logs in and chooses type and place; the time follows by itself', async () => {
    const sheets = { LoginPage: () => TestBed.inject(AuthService).login(), OrderParamsModal: chooseTakeAway };
    const { order, opened, get } = await startOrderEngine({ isLogged: false, sheets });
    // The sheet opens once, not twice: it sets type and sale point together, so `setupAddress`,
    // which runs next, finds nothing missing.
    await order.prepareCartData(row());
    expect(opened).toEqual(['LoginPage', 'OrderParamsModal']);
    // The time is not part of what the sheet sets. It is worked out afterwards, so the check has
    // to wait for it.
    await settle();
    expect([order.isInvalidOrderParams(), get(CartStore).isImportantParamsEmpty]).toEqual([false, false]);
  });

  it('nothing more is asked of a buyer who closes the login', async () => {
    const { order, opened } = await startOrderEngine({ isLogged: false });
    await order.prepareCartData(row());
    // Both entrances stop at the login: the first `LoginPage` comes from `prepareCartData`, the
    // second from `prepareCart`, and neither gets as far as the sheet for type and place.
    expect([await order.prepareCart(), opened]).toEqual([false, ['LoginPage', 'LoginPage']]);
  });

  it('a buyer who closes the sheet is asked no more', async () => {
    const shop = { ...OPEN_SHOP, is_salepoint_autodetecting: true };
    // The sheet takes the first type by itself.
    const sheets = { OrderParamsModal: () => TestBed.inject(OrderTypeStateService).setType(delivery) };
    const { order, opened, ask } = await startOrderEngine({ shop, sheets });
    // The sheet sets a type but does not resolve to `true`, so `setupAddress` is skipped.
    // Otherwise it would find a delivery without an address, clear the type and open the same
    // sheet again. The missing address also keeps the check of the place from running.
    await order.prepareCartData(row());
    expect([opened, order.isInvalidOrderParams()]).toEqual([['OrderParamsModal'], true]);
    expect(ask).not.toHaveBeenCalled();
  });

  it('the only type on offer is taken unasked, one that is no longer offered is forgotten', async () => {
    const { order, opened, get } = await startOrderEngine({
      shop: { ...OPEN_SHOP, is_take_away_enabled: false },
    });
    // With take-away switched off only delivery is offered. The stored type's code is not among
    // the offered ones, so it is cleared, and the single remaining type is set without opening a
    // sheet.
    get(OrderTypeStateService).setType(takeAway);
    expect([await order.setupOrderType(), opened]).toEqual([true, []]);
    expect(get(OrderTypeStateService).type?.name).toBe('Доставка');
  });

  it('a place that does not sell it is left for one that does', async () => {
    const shop = { ...OPEN_SHOP, is_salepoint_autodetecting: true };
    const sheets = { OrderSalePointListModal: chooseTakeAway };
    const { order, opened, ask, get } = await startOrderEngine({ shop, sheets });
    get(OrderTypeStateService).setType(delivery);
    get(OrderSalePointStateService).setDeliveryAddressId('home');
    get(OrderSalePointStateService).setDeliverySalePointId('far');
    const told = vi.fn();
    get(OrderDateTimeStateService).changeOrderParamsEvent$.subscribe(told); // for the menu in sight
    // The stock is read with `parseInt`, so "0.5" becomes 0 and "far" does not sell the product,
    // although it is in the list. One yes leads to the list of sale points, and the place chosen
    // there sells it, so no second question follows.
    await order.prepareCartData(row({ id: 'centre' }, { id: 'far', amount: '0.5' }));
    expect([opened, ask.mock.calls.length]).toEqual([['OrderSalePointListModal'], 1]);
    // The event is sent only if the terms of the menu differ before and after the list was open,
    // and once per opening.
    expect(told).toHaveBeenCalledOnce();
    expect(get(OrderTypeStateService).type?.isTakeAway).toBe(true);
  });

  it('a question about the place that went away unanswered is not followed by the next one', async () => {
    const shop = { ...OPEN_SHOP, is_salepoint_autodetecting: true };
    const { order, opened, ask, get } = await startOrderEngine({ shop });
    get(OrderTypeStateService).setType(delivery);
    get(OrderSalePointStateService).setDeliveryAddressId('home');
    get(OrderSalePointStateService).setDeliverySalePointId('far');
    // `undefined` means the question was dismissed, which is not the same as a no: after `false`
    // the code would go on to offer choosing type and place anew.
    ask.mockResolvedValue(undefined);
    await order.prepareCartData(row({ id: 'centre' }));
    expect([ask.mock.calls.length, opened, get(OrderTypeStateService).isDelivery]).toEqual([1, [], true]);
  });

  // Each case has the list of places and whether "far", which delivers, is ruled out. A missing
  // amount means that stock is not counted, while 0 means sold out.
  it.each<[string, Parameters<typeof row>, boolean]>([
    ['everywhere', [], false],
    ['there, without a stock', [{ id: 'far' }], false],
    ['there, but none is left', [{ id: 'far', amount: 0 }], true],
    ['elsewhere', [{ id: 'centre' }], true],
  ])('a product that is sold %s is excluded from delivery: %s', async (_case, places, isExcluded) => {
    const { order, get } = await startOrderEngine({
      shop: { ...OPEN_SHOP, is_salepoint_autodetecting: true },
    });
    get(OrderTypeStateService).setType(delivery);
    get(OrderSalePointStateService).setDeliverySalePointId('far');
    expect(order.isExcludedInDelivery(row(...places))).toBe(isExcluded);
  });
});

// The expected values are, in order: whether the shop may open, the brand of the order, the number
// of products in the cart, and the pages visited. The first "brands" comes from the opening check;
// "shop" is added only when the buyer goes on with the old order.
it.each([
  ['begins a new order', 'new', [true, 'sushi', 0, ['brands']]],
  ['goes on with the order', 'continue', [false, 'pizza', 1, ['brands', 'shop']]],
  ['backs out', '', [false, 'pizza', 1, ['brands']]],
])(
  'asks for a brand before the shop opens, and before a tapped showcase of another one empties the cart: the buyer %s',
  async (_case, answer, expected) => {
    const brands = [{ id: 'pizza' }, { id: 'sushi' }];
    const showcases = brands.map(({ id }) => ({ id: `${id}-menu`, client_organization_brand_id: id }));
    const { order, went, get, cart, ask } = await startOrderEngine({
      shop: { ...OPEN_SHOP, is_brands_enabled: true, brands, showcases },
      answer,
    });
    // With two brands none is taken unasked, and no showcase has been tapped yet, so the buyer is
    // sent to the page of brands.
    expect([await order.prepareCart(), went]).toEqual([false, ['brands']]);

    // Both values are needed: `autoSetBrand` ignores a tapped showcase unless the action is one
    // that leads into the shop.
    const enterBy = (showCaseId: string) => {
      get(CartStateService).setShowCaseIdFromBtn(showCaseId);
      get(CartStateService).setActionFromBtn(NavigationActionCode.SHOP_GROUP);
      return order.prepareCart();
    };
    // An empty cart has nothing to lose, so the brand changes without a question. The order of the
    // two taps matters: it leaves the order with "pizza" for the next step.
    expect([await enterBy('sushi-menu'), await enterBy('pizza-menu'), ask.mock.calls]).toEqual([
      true,
      true,
      [],
    ]);
    cart.add({ product: product('tea') });
    const isOpen = await enterBy('sushi-menu');
    const { brandId } = get(OrderSalePointStateService);
    expect([isOpen, brandId, get(OrderCartStateService).count, went]).toEqual(expected);
    // After a refusal the order is still with "pizza". If the tapped "sushi-menu" were still
    // remembered, this call would find another brand and ask again.
    expect([await order.prepareCart(), ask.mock.calls.length]).toEqual([true, 1]); // asked once
  },
);

it('a showcase that was tapped before the order went to another brand is not opened again', async () => {
  const brands = [{ id: 'pizza' }, { id: 'sushi' }];
  const showcases = brands.map(({ id }) => ({ id: `${id}-menu`, client_organization_brand_id: id }));
  const { order, get, cart, ask } = await startOrderEngine({
    shop: { ...OPEN_SHOP, is_brands_enabled: true, brands, showcases },
  });
  const cartState = get(CartStateService);
  // The second round finds the brand already set and returns early. `way` stands in the
  // expectation only to show which round failed.
  for (const way of ['into the shop', 'back there']) {
    cartState.setShowCaseIdFromBtn('sushi-menu');
    cartState.setActionFromBtn(NavigationActionCode.SHOP);
    expect([way, await order.prepareCart()]).toEqual([way, true]);
  }
  // The cart is empty here, so the brand changes without a question. The product added next makes
  // a leftover "sushi-menu" visible: it would bring up the question about a new order.
  await order.takeBrand('pizza');
  cart.add({ product: product('margherita') });
  expect([await order.prepareCart(), get(OrderSalePointStateService).brandId, ask.mock.calls]).toEqual([
    true,
    'pizza',
    [],
  ]);
});

it('a double tap into another brand asks once', async () => {
  const { order, cart, get, ask } = await startOrderEngine({ answer: 'new' });
  // An order without a brand would not count as one of another brand, and `takeBrand` would ask
  // nothing.
  get(CartStore).setBrandId('pizza');
  cart.add({ product: product('tea') });
  // Both calls reach `suggestNewOrder` before there is an answer and share its one pending
  // promise, so both get "new".
  const answers = await Promise.all([order.takeBrand('sushi'), order.takeBrand('sushi')]);
  expect([answers, ask.mock.calls.length, cart.countProduct('tea')]).toEqual([['new', 'new'], 1, 0]);
});

describe('where the showcase decides the order type', () => {
  const shop = {
    ...OPEN_SHOP,
    delivery_payment_groups: [
      {
        delivery_override: {
          takeaway: { showcases: ['café'], type: 'time' as const },
          delivery: { showcases: ['home'] },
        },
      },
    ],
  };
  async function tap(showCaseId: string, options: OrderEngineOptions = {}) {
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = BRANDS.dantry;
    // Injecting creates the testing module, which can't be configured after that. The reset gives
    // the engine a fresh one.
    TestBed.resetTestingModule();
    // `options` comes last, so a `shop` or `sheets` passed by a test replaces the default as a
    // whole and is not merged with it.
    const app = await startOrderEngine({ shop, sheets: { OrderParamsModal: () => true }, ...options });
    app.cart.add({ product: product('tea') });
    const find = (type = 0) =>
      app
        .get(DeliveryOverrideService)
        .findDeliveryType(showCaseId, 'shop', type, app.order, app.get(CartStore));
    return { ...app, find };
  }

  it('a new type needs a new order, and opens the sheet with it', async () => {
    const { find, openModal, get } = await tap('café', { answer: 'new' });
    expect(await find()).toBe(true);
    expect(await find()).toBe(true); // the order has no place yet
    expect(openModal).toHaveBeenCalledTimes(2);
    expect(openModal.mock.lastCall?.[2]).toMatchObject({
      isSmall: true,
      orderType: { code: 20, name: 'Заказ в кафе' },
    });
    expect(get(OrderCartStateService).count).toBe(0);
    // The default sheet answers `true` but sets nothing, so the test makes the buyer's choice
    // itself.
    get(OrderTypeStateService).setType(takeAway);
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    expect(await find()).toBe(true); // the same showcase again asks nothing
    expect(openModal).toHaveBeenCalledTimes(2);
  });

  it('asks nothing at a table, to which the order is brought', async () => {
    const { find, opened, ask, get } = await tap('café');
    get(OrderStateService).setDeskNumber('7');
    expect([await find(50), opened, ask.mock.calls]).toEqual([true, [], []]);
  });

  it('another showcase of the same type opens the sheet until the buyer has gone on there', async () => {
    // The first opening is closed without an answer, the second is completed.
    const answers = [undefined, true];
    const { find, opened, get } = await tap('café', { sheets: { OrderParamsModal: () => answers.shift() } });
    get(CartStateService).setShowCaseIdFromBtn('bar');
    get(OrderTypeStateService).setType(takeAway);
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    // The elements are evaluated from left to right, so the showcase is read between the first and
    // the second tap: a closed sheet leaves "bar" in place. The third tap opens nothing, hence two
    // openings for three taps.
    const taps = [await find(20), get(CartStateService).showCaseIdFromBtn, await find(20), await find(20)];
    expect([taps, opened.length]).toEqual([[false, 'bar', true, true], 2]);
  });

  // The last column holds the messages shown to the buyer: that this kind of delivery is
  // unavailable, and that the showcase is connected to no type. Keeping the order or closing the
  // login is the buyer's own decision and brings no message.
  it.each<[string, string, OrderEngineOptions, unknown[]]>([
    ['the buyer keeps the order', 'café', { answer: 'cancel' }, []],
    ['nothing is delivered from it', 'home', {}, ['Данный вид доставки недоступен']],
    ['it belongs to no type', 'other', {}, ['Данная витрина не подключена ни к одному типу доставки']],
    ['the login sheet is closed', 'café', { isLogged: false, sheets: { LoginPage: () => ({}) } }, []],
  ])('the tap goes no further when %s', async (_case, showCaseId, options, told) => {
    const { find, said, cart } = await tap(showCaseId, options);
    expect([await find(), said, cart.countProduct('tea')]).toEqual([false, told, 1]);
  });

  // The expected values are: whether the tap may go on, the brand, the number of products, the
  // modals opened and the pages visited.
  it.each([
    ['new', [true, 'bakery', 0, ['OrderParamsModal'], []]],
    ['continue', [false, 'bar', 1, [], ['shop']]],
  ])('a cart of another brand is asked about before the sheet offers cafés: %s', async (answer, expected) => {
    const showcases = [{ id: 'café', client_organization_brand_id: 'bakery' }];
    const { find, get, opened, went } = await tap('café', { answer, shop: { ...shop, showcases } });
    get(CartStore).setBrandId('bar');
    get(OrderTypeStateService).setType(takeAway);
    const mayGoOn = await find(OrderType.TYPE_TAKE_AWAY);
    const { brandId } = get(OrderSalePointStateService);
    expect([mayGoOn, brandId, get(OrderCartStateService).count, opened, went]).toEqual(expected);
  });

  it('an order that the buyer keeps stays as it was, and the next tap asks again', async () => {
    // The café's override has the type "time" while the shop starts with "interval", so a setting
    // changed before the buyer has answered would show up below.
    const { find, ask, get } = await tap('café', {
      answer: 'cancel',
      shop: {
        ...shop,
        delivery_type: 'interval',
        showcases: [{ id: 'café', client_organization_brand_id: 'bar' }],
      },
    });
    expect([await find(), await find()]).toEqual([false, false]);
    expect(ask).toHaveBeenCalledTimes(2);
    expect([get(OrderSalePointStateService).brandId, get(ShopSettingsStore).delivery_type]).toEqual([
      null,
      'interval',
    ]);
  });
});

describe('the order time', () => {
  it('leaves the order incomplete when no weekday is open, also after one that was', async () => {
    const { get } = await startOrderEngine();
    get(OrderTypeStateService).setType(takeAway);
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    await settle();
    expect(get(CartStore).isImportantParamsEmpty).toBe(false);
    // Only the opening hours differ from the sale point before. As the order was complete a moment
    // ago, the `null` date shows that the old time was removed, not merely that none was ever set.
    get(OrderSalePointStateService).setOrderSalePoint({ ...OPEN_SALE_POINT, order_time: { in_work: {} } });
    await settle();
    expect([get(CartStore).isImportantParamsEmpty, get(OrderDateTimeStateService).date]).toEqual([
      true,
      null,
    ]);
  });

  it('that the buyer chose is kept, until they choose another that can be had', async () => {
    const { get, server } = await startOrderEngine();
    get(OrderTypeStateService).setType(takeAway);
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    await settle();
    // Gives noon, local time, so many days from today: `choose(2)` on a Monday means Wednesday
    // 12:00. Counting from now keeps the dates from going stale.
    const choose = (days: number, isNearestTime = false) => {
      const date = new Date();
      date.setDate(date.getDate() + days);
      date.setHours(12, 0, 0, 0);
      return get(CartStore).checkAndChangeOrderTime({ date, isNearestTime, intervalPeriod: {} });
    };
    expect([await choose(2), get(OrderDateTimeStateService).isNearestTime]).toEqual([true, false]);
    const { date } = get(OrderDateTimeStateService);
    await settle();
    // Earlier changes of the order may have been sent as well, so only the last request counts.
    const sent = server.calls.filter(({ endpoint }) => endpoint === 'set-state').at(-1)?.body;
    // `toISOString` gives UTC, and the first 19 characters end with the seconds, without ".000Z".
    // In a zone two hours ahead, noon is sent as 10:00:00.
    expect(sent).toMatchObject({
      items: { delivery_date: date?.toISOString().slice(0, 19), delivery_interval: null },
    });
    // A day in the past is refused and the flag stays as it was. The same day passes with
    // `isNearestTime`, so the date given is then no obstacle.
    expect([await choose(-2), get(OrderDateTimeStateService).isNearestTime]).toEqual([false, false]);
    expect([await choose(-2, true), get(OrderDateTimeStateService).isNearestTime]).toEqual([true, true]);
  });
});
