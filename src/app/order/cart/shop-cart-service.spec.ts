/*
 * Starts a whole order engine for each case, lets the guest act through the cart service, and then
 * checks the order state, the saved cart, the requests sent and the sheets and messages shown. The
 * server is played by `replies`: an endpoint's entry is an object to answer with, a number for a
 * failed request, or a function that is asked at each call. The cases go from the saved cart and
 * its lines to the server's calculation and the placing of and paying for an order. What outlives
 * a restart passes through `localStorage`, which is emptied before each case and not between the
 * restarts within one.
 */
import { effect } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { holdClock } from '../../../testing';
import {
  leaveApp,
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  savedCart,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import {
  CartStateService,
  OrderCartStateService,
  OrderParamsUserInfoStateService,
  OrderSalePointStateService,
  OrderTypeStateService,
} from '../params';
import { AcquiringCardPaymentService } from '../placing';
import { OrderPayment } from '../placing/order-payment';
import { PopoverCtrlService } from '../popovers';
import type { CartProducts } from './cart';
import { CartReports } from './cart-reports';
import { ShopCartService } from './shop-cart-service';

/**
 * Its name is what the cases after a restart look for, and its code is the 20 expected where an
 * order is placed.
 */
const takeAway = new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз');

// Storage is not part of the test module, so without this a case would start with the cart, or the
// unanswered order, of the case before.
beforeEach(() => localStorage.clear());

/**
 * Gives new services over the same storage, as when the guest closes the app and opens it again.
 */
async function restart(options?: OrderEngineOptions) {
  // Leaving comes first: the cart is written after a pause, and a write still waiting would be
  // lost with the services that the reset throws away.
  await leaveApp();
  TestBed.resetTestingModule();
  return startOrderEngine(options);
}

describe('after a restart', () => {
  // Fills the cart and the order parameters, but does not leave by itself: `restart` or `leaveApp`
  // does that. Two teas at 100, each with cheese at 30, make the 260 that the cases expect.
  async function leave() {
    const { cart, get } = await startOrderEngine();
    // The price of the cheese comes with the product, while the line itself names the modifier by
    // id alone. So the price must survive the restart too, or a new sum would lose 60.
    const modifiers_info = { cheese: { name: 'Сыр', price: 30 } };
    cart.add({ product: product('tea', { modifiers_info }), count: 2, modifiers: { single: { cheese: 1 } } });
    get(OrderParamsUserInfoStateService).setName('Анна');
    get(OrderParamsUserInfoStateService).setPhone('79161234567');
    get(OrderTypeStateService).setType(takeAway);
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  }
  /** Comes back once the server has been asked what it keeps. */
  function restartWithLateServer() {
    return new Promise<{ started: ReturnType<typeof restart>; answer: (kept: object) => void }>((asked) => {
      // `restart` waits before it asks the server, so `started` has its value by the time the
      // reply function reads it. It is handed over inside an object because a promise resolved
      // with another promise would wait for it, and this one cannot end before `answer` is called.
      const started = restart({
        replies: { 'get-state': () => new Promise<object>((answer) => asked({ started, answer })) },
      });
    });
  }
  // Sum, name, type and place in one row, so that one comparison shows both what came back and
  // what did not. A type or place that is not set reads as undefined.
  const state = ({ get }: { get: typeof TestBed.inject }) => [
    get(OrderCartStateService).sum,
    get(OrderParamsUserInfoStateService).getName(),
    get(OrderTypeStateService).type?.name,
    get(OrderSalePointStateService).orderSalePoint?.id,
  ];

  it('the cart stands again, with the name, and type and place as the server keeps them', async () => {
    await leave();
    const kept = { type: 'takeaway', takeaway_physical_sale_point_id: 'centre' };
    const app = await restart({ replies: { 'get-state': kept } });
    expect(state(app)).toEqual([260, 'Анна', 'Самовывоз', 'centre']);

    // One juice at 100 on top of 260 makes 360. Without the cheese price it would be 300.
    app.cart.add({ product: product('juice') }); // sums every line anew: the price of the cheese is still known
    expect(app.get(OrderCartStateService).sum).toBe(360);

    // The server's word on type and place outweighs the saved record: it keeps a booking, so the
    // saved takeaway and its sale point do not come back. The lines and the name are the device's
    // own and stay.
    const forgotten = await restart({ replies: { 'get-state': { type: 'booking' } } });
    expect(state(forgotten)).toEqual([360, 'Анна', undefined, undefined]);
  });

  it('the saved record alone serves when the server cannot be asked, and nothing of the order is overwritten', async () => {
    await leave();
    const app = await restart({ replies: { 'get-state': 500 } });
    expect(state(app)).toEqual([260, 'Анна', 'Самовывоз', 'centre']);
    // A start that could not learn what the server keeps must not send the saved brand, address or
    // type over it. The quotes around "type" keep longer keys that end in the same word from
    // matching.
    const sent = app.server.calls.filter(({ endpoint }) => endpoint === 'set-state').map(({ body }) => body);
    expect(JSON.stringify(sent)).not.toMatch(/brand_id|address_id|"type"/);
  });

  it('nothing is lost when the app is left again before the server has answered', async () => {
    await leave();
    const { started, answer } = await restartWithLateServer();
    // The app is left while `get-state` is still open, so what is saved here must not depend on
    // its answer.
    await leaveApp();
    expect(savedCart()).toContain('Анна');
    // The late answer lets the first start end, so that it does not run on into the next case.
    answer({});
    await started;
  });

  it('what the guest does before the server has answered is saved, and the server hears of it after its late reply', async () => {
    await leave();
    const { started, answer } = await restartWithLateServer();
    // The services are taken from `TestBed`, because `started` gives the app out only after the
    // server's answer.
    TestBed.inject(ShopCartService).add({ product: product('juice') });
    TestBed.inject(OrderSalePointStateService).setOrderSalePoint({ ...OPEN_SALE_POINT, id: 'river' });
    await leaveApp();
    expect(savedCart()).toContain('juice');
    // The reply names the sale point that the guest has already changed. The choice made meanwhile
    // wins, so the place stays `river`.
    answer({ type: 'takeaway', takeaway_physical_sale_point_id: 'centre' });
    const app = await started;
    expect(state(app)).toEqual([360, 'Анна', 'Самовывоз', 'river']);
    // Keeps the requests that mention a type or some id. The type agrees with the server's reply
    // and need not be told again, which leaves one request, for the place alone.
    const sent = app.server.calls.filter(({ body }) => /"type"|_id"/.test(JSON.stringify(body ?? '')));
    expect(sent.map(({ body }) => body)).toEqual([{ items: { takeaway_physical_sale_point_id: 'river' } }]);
  });

  // Each text fails at another step of `readCart`: the first breaks off and makes `JSON.parse`
  // throw, the second has a line without a product, and the third has null for a line.
  it.each(['{"products":', '{"products":{"a":{}}}', '{"products":{"a":null}}'])(
    'the stored cart %s counts as none',
    async (text) => {
      await leave();
      // The good cart has to be written before it is replaced. This creates the key that is looked
      // up next, and leaves no waiting write that could put the good cart back over the bad text.
      await leaveApp();
      localStorage.setItem(
        Object.keys(localStorage).find((key) => key.endsWith('_cart'))!,
        text,
      );
      expect((await restart()).cart.getCart()?.products).toEqual({});
    },
  );
});

describe('the lines', () => {
  // Changes first the record that was handed in, then the one that was handed out. The line keeps
  // its 1 only if the cart copies in both directions.
  it('share no record with whoever fills or reads them', async () => {
    const { cart } = await startOrderEngine();
    const modifiers = { single: { cheese: 1 } };
    cart.add({ product: product('tea'), modifiers });
    modifiers.single.cheese = 2;
    cart.getModifiersForProductId('tea')!.single!['cheese'] = 3;
    expect(cart.getModifiersForProductId('tea')?.single).toEqual({ cheese: 1 });
  });

  it('keep the least quantity itself, and go below it', async () => {
    const { cart } = await startOrderEngine();
    const bun = product('bun', { quantity_min: 2 });
    cart.add({ product: bun, count: 3 });
    // From 3, the first removal leaves 2, the least quantity, which may stand. The next would
    // leave 1, which may not be ordered, so the product goes altogether.
    const left = [1, 2].map(() => (cart.remove({ product: bun }), cart.countProduct('bun')));
    expect(left).toEqual([2, 0]);
  });

  it('stand a removal of a variant that they lack, in steps finer than they count', async () => {
    const { cart } = await startOrderEngine();
    // The step of 0.004 vanishes when a count is rounded to two decimals, and the variant `other`
    // is not in the cart. The removal must still come to an end and leave the 1 as it was.
    const saffron = product('saffron', { quantity_increment: 0.004 });
    cart.add({ product: saffron, count: 1 });
    cart.remove({ product: saffron, feature: { ...cart.getDefaultFeature(saffron), feature_id: 'other' } });
    expect(cart.countProduct('saffron')).toBe(1);
  });
});

describe("the server's calculation", () => {
  // A line as the server sends it. The amount follows from a price of 100 and the count, and
  // `more` changes the product alone.
  const line = (id: string, more = {}, count = 1) => ({
    product: product(id, more),
    amount: 100 * count,
    count,
  });

  it('is taken over as one change, whatever stands first in it', async () => {
    // The charge stands before the dish on purpose: it is new to the cart, while the tea is there
    // already with another count.
    const items = [line('delivery', { type: 3 }), line('tea', {}, 2)];
    const { cart, get } = await startOrderEngine({
      replies: { 'shop-calc-cart': { items, buyer_name: 'Анна' } },
    });
    cart.add({ product: product('tea') });
    const seen: string[][] = [];
    // The stream gives the present lines at once and then each change. Two entries in `seen`
    // therefore mean that the whole reply came as one change, with no half-filled cart between.
    get(OrderCartStateService).products$.subscribe((products: CartProducts) =>
      seen.push(Object.keys(products)),
    );
    await cart.remoteCalcCart();
    expect(seen).toEqual([['tea'], ['delivery', 'tea']]);
    // The charge counts like a dish: 100 + 2 × 100 = 300, and 1 + 2 = 3.
    expect(get(OrderCartStateService)).toMatchObject({ sum: 300, count: 3 });
    expect(get(OrderParamsUserInfoStateService).getName()).toBe('Анна');
  });

  it('is read also with its lines in a map, quantities as text and nothing for what was not chosen', async () => {
    const modifiers = { single: [{ id: 'cheese', name: 'Сыр' }] };
    // The type does not allow null here, but a reply may hold it, hence the cast.
    const modifiers_info = { single: null, groups: null } as never;
    // The two rows of tea must be added as numbers, 2 + 1.5 = 3.5, where texts would be joined.
    // The null row is skipped, and the cheese that was offered but not chosen reads as 0.
    const items = {
      0: { ...line('tea'), count: '2' },
      1: { ...line('tea'), count: '1.5' },
      2: null,
      3: line('toast', { modifiers, modifiers_info }),
    };
    const { cart } = await startOrderEngine({ replies: { 'shop-calc-cart': { items } } });
    cart.add({ product: product('tea') });
    await cart.remoteCalcCart();
    expect([cart.countProduct('tea'), cart.getModifiersForProductId('toast')?.single]).toEqual([
      3.5,
      { cheese: 0 },
    ]);
  });

  it('reports as added only what it brings into the cart', async () => {
    const items = [line('tea'), line('gift')];
    const { cart, get } = await startOrderEngine({ replies: { 'shop-calc-cart': { items } } });
    // The spy is set before the first `add`, so the guest's own tea is the first report. The gift
    // is reported by the first calculation, and the second brings nothing new.
    const newLine = vi.spyOn(get(CartReports), 'newLine');
    cart.add({ product: product('tea') });
    await cart.remoteCalcCart();
    await cart.remoteCalcCart();
    expect(newLine.mock.calls.map(([{ id }]) => id)).toEqual(['tea', 'gift']);
  });

  it('counts only when it answers the latest request', async () => {
    const answers: ((reply: object) => void)[] = [];
    // Each request leaves its `resolve` in `answers`, so the case can answer them in any order.
    const wait = () => new Promise<object>((resolve) => answers.push(resolve));
    const { cart, get } = await startOrderEngine({ replies: { 'shop-calc-cart': wait } });
    cart.add({ product: product('tea') });
    const first = cart.remoteCalcCart();
    // The first request must be out before the cart changes again, or there might be no older
    // answer to ignore.
    await vi.waitFor(() => expect(answers.length).toBe(1));
    cart.add({ product: product('tea') });
    const second = cart.remoteCalcCart();
    await vi.waitFor(() => expect(answers.length).toBe(2));
    // The newer request is answered first, and loading ends with it although the older one is
    // still open. The older answer, with 1 tea, then comes too late to replace the 2.
    answers[1]({ items: [line('tea', {}, 2)] });
    await second;
    expect(get(CartStateService).loading).toBe(false);
    answers[0]({ items: [line('tea', {}, 1)] });
    await first;
    expect(cart.countProduct('tea')).toBe(2);
  });

  it('does not bring back a cart that the buyer has emptied meanwhile', async () => {
    let answer: (reply: object) => void = () => undefined;
    const wait = () => new Promise<object>((resolve) => (answer = resolve));
    const { cart, get, server } = await startOrderEngine({ replies: { 'shop-calc-cart': wait } });
    cart.add({ product: product('tea') });
    const calculation = cart.remoteCalcCart(true);
    // The cart may be emptied only once the request has left, since the case is about an answer
    // that arrives after that.
    await vi.waitFor(() => expect(server.calls.at(-1)?.endpoint).toBe('shop-calc-cart'));
    cart.clearProducts();
    answer({ items: [line('tea')] });
    await calculation;
    // The answer is dropped, yet the loading sign must go out all the same.
    expect([cart.countProduct('tea'), get(CartStateService).loading]).toEqual([0, false]);
  });

  it('may be prepared in a reaction, also with a product that is both bought and promoted', async () => {
    const { cart } = await startOrderEngine();
    cart.add({ product: product('cake') });
    cart.add({ product: product('cake', { is_promotional: true }) });
    let runs = 0;
    // If preparing the items wrote a signal that it also reads, the effect would set itself off
    // again and again. The limit of 9 ends such a loop, so the case fails with a number instead of
    // hanging.
    TestBed.runInInjectionContext(() => effect(() => void (++runs < 9 && cart.prepareItemsForCart())));
    TestBed.tick();
    expect(runs).toBe(1);
  });

  it('is forgotten with the last line, or the next cart would show the old sum', async () => {
    const reply = { items: [line('tea')], purchaseAmount: 100 };
    const { cart, get } = await startOrderEngine({ replies: { 'shop-calc-cart': reply } });
    // Both ways to an empty cart are tried in turn. The sum of 100 is checked before each, so that
    // the empty record after it proves something.
    for (const empty of [() => cart.remove({ product: product('tea') }), () => cart.clearProducts()]) {
      cart.add({ product: product('tea') });
      await cart.remoteCalcCart();
      expect(get(CartStateService).calcedCart.purchaseAmount).toBe(100);
      empty();
      expect(get(CartStateService).calcedCart).toEqual({});
    }
  });

  it('leaves the lines when it fails, and is not asked for without a login', async () => {
    const { cart } = await startOrderEngine({ replies: { 'shop-calc-cart': 500 } });
    cart.add({ product: product('tea') });
    await cart.remoteCalcCart();
    expect(cart.countProduct('tea')).toBe(1);

    localStorage.clear();
    const stranger = await restart({ isLogged: false });
    await stranger.cart.remoteCalcCart();
    expect(stranger.server.calls.map(({ endpoint }) => endpoint)).not.toContain('shop-calc-cart');
  });

  it('hears of promotional products only with a promo code, and never of charges alone', async () => {
    const { cart, get } = await startOrderEngine();
    cart.add({ product: product('cake', { is_promotional: true }) });
    cart.add({ product: product('tea') });
    // Without a promo code the promotional cake is left out, although it is in the cart.
    expect(cart.prepareItemsForCart().map((row) => row.product.id)).toEqual(['tea']);
    get(CartStateService).setPromocode('МЯТА');
    expect(cart.prepareItemsForCart(true).map(({ id }) => id)).toEqual(['cake', 'tea']);

    cart.clearProducts();
    cart.add({ product: product('delivery', { type: 3 }) });
    // A charge without a dish gives the server nothing to calculate, and it does not stay in the
    // cart by itself.
    expect(cart.spawnRequestItems(get(OrderCartStateService).products)).toEqual([]);
    expect(cart.countProduct('delivery')).toBe(0);
  });
});

describe('placing an order', () => {
  // Brings the cart to the point where an order can be sent: a dish, type, place and way of
  // payment. The count of 2.5 lets the cases see fractions, and `asked` looks through the calls
  // anew each time it is used.
  async function startWithCart(options: OrderEngineOptions = {}) {
    const app = await startOrderEngine(options);
    app.cart.add({ product: product('tea', { external_id: 'till-7' }), count: 2.5 });
    app.get(OrderTypeStateService).setType(takeAway);
    app.get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    app.get(CartStateService).setPaymentType('100');
    await settle();
    const asked = (name: string) => app.server.calls.filter(({ endpoint }) => endpoint === name);
    return { ...app, asked };
  }
  // The server's date has a space and no zone. The result must hold it as a `Date` in local time,
  // which is how `new Date('2025-05-07T14:30')` is read.
  const placed = { order_id: 'o1', order_code: 'A-1', shipping_date: '2025-05-07 14:30:00' };
  const paysOnline = {
    ...placed,
    continue_payment: true,
    payment_id: 'p1',
    payment_url: 'https://bank.example',
  };

  it('happens once for a double tap; the buyer sees the result, and the next cart is empty', async () => {
    const { cart, get, asked, openModal, metrica } = await startWithCart({
      replies: { 'shop-place-order': placed },
    });
    get(CartStateService).setWriteOffBonus(40);
    get(CartStateService).setChangeFrom(500);
    get(CartStateService).setPromocode('МЯТА');
    get(OrderParamsUserInfoStateService).setName('Анна');
    get(OrderParamsUserInfoStateService).setPhone('79161234567');
    // Both calls begin before either has an answer. The second gives up with false and sends
    // nothing, which the single body below confirms.
    expect(await Promise.all([cart.placeOrder(true), cart.placeOrder(true)])).toEqual([true, false]);
    // The body is compared as a whole, so a field more or less fails the case. The item goes by
    // its own id, `tea`, and not by the `external_id` that the product has as well.
    expect(asked('shop-place-order').map(({ body }) => body)).toEqual([
      {
        phone: '79161234567',
        name: 'Анна',
        surname: '',
        middle_name: '',
        comment: '',
        persons: 1,
        cutlery: null,
        payment_type: '100',
        changeFrom: 500,
        allowCardBinding: false,
        writeOffType: 'max',
        write_off_bonus: 40,
        promocodeText: 'МЯТА',
        items: [expect.objectContaining({ id: 'tea', count: 2.5 })],
        brand_id: null,
        physical_sale_point_id: 'centre',
        delivery_type: 'time',
        interval_period: {},
        is_nearest_delivery_time: true,
        date: expect.stringMatching(/Z$/),
        order_time: expect.stringMatching(/^\d{4}-\d+-\d+ \d+:\d\d$/),
      },
    ]);
    const result = expect.objectContaining({
      order_code: 'A-1',
      shipping_date: new Date('2025-05-07T14:30'),
    });
    expect(openModal).toHaveBeenLastCalledWith(
      'ShopOrderResultModal',
      { cssClass: 'auto-height' },
      { orderType: takeAway, result },
    );
    // Statistics get whole units: 2.5 teas are reported as 3 entries.
    expect(metrica.buyItems.mock.lastCall?.[0].length).toBe(3);
    // The lines go with the order, but the type stays chosen for the next one.
    expect([get(OrderCartStateService).count, get(OrderTypeStateService).type?.code]).toEqual([0, 20]);
    expect(get(CartStateService).loadingOrder).toBe(false);
  });

  it.each([
    ['needs no payment', placed],
    ['is paid', paysOnline],
  ])('leaves no cart on the device while the result of an order that %s is on show', async (_case, reply) => {
    let seen: unknown[] = [];
    const { cart } = await startWithCart({
      replies: { 'shop-place-order': reply, 'acquiring-payment-status': { status: 2 } },
      sheets: {
        // Looks at the device while the result is on show: once when things have settled, and once
        // more after the app is left, which writes again. The screen still has 2.5 teas, while
        // both saved copies have none.
        ShopOrderResultModal: async () => {
          await settle();
          const atOnce = JSON.parse(savedCart()).count;
          await leaveApp();
          seen = [cart.countProduct('tea'), atOnce, JSON.parse(savedCart()).count];
        },
      },
    });
    // Writes the full cart first, so that the zeros can come only from placing the order.
    await leaveApp();
    await cart.placeOrder(true);
    expect(seen).toEqual([2.5, 0, 0]);
  });

  it('keeps the cart when the server refuses, and refuses an order for nothing unless it books a table', async () => {
    const refusal = { success: false, error_description: 'Кухня закрыта' };
    const { cart, get, said, asked } = await startWithCart({ replies: { 'shop-place-order': refusal } });
    expect(await cart.placeOrder(true)).toBe(false);
    expect([cart.countProduct('tea'), said]).toEqual([2.5, [expect.objectContaining(refusal)]]);

    // A sum of 0 stops the order before it is sent, so the count of requests stays at 1. A booked
    // table may cost nothing, and its order goes out as the second request.
    get(CartStateService).setCalcedCart({ purchaseAmount: 0 });
    expect(await cart.placeOrder(true)).toBe(false);
    expect(asked('shop-place-order').length).toBe(1);
    get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_BOOKING));
    await cart.placeOrder(true);
    expect(asked('shop-place-order').length).toBe(2);
  });

  // The last column is the number of warnings. A refusal is a known outcome and needs none;
  // without an answer, or with one still awaited, the first order may exist.
  it.each<[string, object | number, number]>([
    ['was refused', { success: false }, 0],
    ['got no answer', 0, 1],
    ['was on its way', () => new Promise(() => undefined), 1],
  ])(
    'warns of a second order, once and also after a restart, if the first %s',
    async (_case, reply, warnings) => {
      const before = await startWithCart({ replies: { 'shop-place-order': reply } });
      // Not awaited, because in the last case the answer never comes.
      void before.cart.placeOrder(true);
      await vi.waitFor(() => expect(before.asked('shop-place-order')).toHaveLength(1));

      const { cart, ask } = await restart({ replies: { 'shop-place-order': placed }, answer: false });
      // With `answer: false` the buyer declines the warning, so this try fails if there is one.
      // The next try goes through without a question: the warning is given once.
      expect(await cart.placeOrder(true)).toBe(!warnings);
      expect(await cart.placeOrder(true)).toBe(true);
      expect(ask).toHaveBeenCalledTimes(warnings);
    },
  );

  it('charges the saved card only if the shop offers a way to pay, and so has shown the card', async () => {
    // An empty record of payment types means that no card was shown. The chosen card `mir` must
    // then stay out of the request.
    for (const payment_types of [OPEN_SHOP.payment_types, {}]) {
      const { cart, get, asked } = await startWithCart({
        shop: { ...OPEN_SHOP, payment_types },
        replies: { 'shop-place-order': placed },
      });
      get(CartStateService).setAcquiringCardId('mir');
      await cart.placeOrder(true);
      const { card_id } = asked('shop-place-order')[0].body as { card_id?: string };
      expect(card_id).toBe(payment_types === OPEN_SHOP.payment_types ? 'mir' : undefined);
      // The next round starts another engine, which needs a fresh test module.
      TestBed.resetTestingModule();
    }
  });

  it('has the cart priced anew when a refused order has cost the promo code', async () => {
    const replies = { 'shop-place-order': { success: false }, 'shop-calc-cart': 500 };
    const { cart, get, asked } = await startWithCart({ replies });
    get(CartStateService).setPromocode('МЯТА');
    await cart.placeOrder(true);
    // Until the request is there, `[0]` is undefined and the check throws, so `waitFor` tries
    // again. The calculation itself may fail: what matters is that it is asked for without the
    // code.
    await vi.waitFor(() => expect(asked('shop-calc-cart')[0].body).toMatchObject({ promocodeText: '' }));
  });

  // An unknown status counts as paid, so that a buyer who may have paid is not told otherwise.
  // Only a paid order takes the 2.5 teas out of the cart.
  it.each<[string, object | number, boolean, number]>([
    ['paid', { status: 2 }, true, 0],
    ['of an unknown kind', { status: 7 }, true, 0],
    ['refused', { status: 4 }, false, 2.5],
    ['not paid yet', { status: 1 }, false, 2.5],
  ])('follows an online payment that is %s', async (_case, status, isPaid, left) => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': status };
    const { cart, openModal, said, went } = await startWithCart({ replies });
    expect(await cart.placeOrder(true)).toBe(isPaid);
    expect(openModal.mock.calls.map(([name]) => name)).toEqual([
      'ShopPaymentModal',
      ...(isPaid ? ['ShopOrderResultModal'] : []),
    ]);
    expect([cart.countProduct('tea'), said.length, went]).toEqual([
      left,
      isPaid ? 0 : 1,
      isPaid ? ['main'] : [],
    ]);
  });

  it('never tells a buyer who has paid that he has not: a lost answer is asked for again, later failures stay ours', async () => {
    // The first question gets no answer, the second an answer without a status, and the third the
    // status that settles it. From the first question on `set-state` fails too, which must not
    // turn the paid order into a failed one.
    const statuses = [0, {}, { status: 3 }];
    const replies = {
      'shop-place-order': paysOnline,
      'acquiring-payment-status': () => statuses.shift()!,
      'set-state': () => (statuses.length === 3 ? {} : 500),
    };
    const { cart, said, opened } = await startWithCart({ replies });
    vi.spyOn(console, 'error').mockReturnValue();
    expect(await cart.placeOrder(true)).toBe(true);
    expect([said, opened.at(-1), cart.countProduct('tea')]).toEqual([[], 'ShopOrderResultModal', 0]);
  });

  it('believes the poll that has seen the money, whatever the server says later, and stops it there', async () => {
    // The poll takes the first three and sees the money at status 3. The refusal after it must
    // stay unasked, hence 3 requests in the end.
    const statuses = [0, { status: 1 }, { status: 3 }, { status: 4 }];
    const ShopPaymentModal = async () => {
      const clock = holdClock('2025-12-26T12:00');
      // `get` is declared further down, but the sheet opens only while the order is being placed,
      // when it has its value.
      get(AcquiringCardPaymentService).createSuccessPaymentSubscription('p1');
      await clock.pass(20_000);
      vi.useRealTimers();
    };
    const { cart, get, said, asked } = await startWithCart({
      replies: { 'shop-place-order': paysOnline, 'acquiring-payment-status': () => statuses.shift()! },
      sheets: { ShopPaymentModal },
    });
    expect([await cart.placeOrder(true), said, asked('acquiring-payment-status').length]).toEqual([
      true,
      [],
      3,
    ]);
  });

  it.each<[string, object | number, number, number, number]>([
    ['has been paid meanwhile', { status: 2 }, 0, 0, 0],
    ['is still not paid', { status: 1 }, 1, 0, 0],
    ['cannot be asked for', 0, 0, 1, 2.5],
  ])('looks before a second try at a payment that %s', async (_case, status, orders, alerts, left) => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
    const { cart, server, said, asked } = await startWithCart({ replies });
    await cart.placeOrder(true);
    // The replies are changed on the running server, so the second try meets other answers in the
    // same app.
    Object.assign(server.replies, { 'shop-place-order': placed, 'acquiring-payment-status': status });
    const clock = holdClock('2025-12-26T12:00');
    // Time has to pass while the order is being placed, as asking again for a lost status involves
    // waiting.
    await Promise.all([cart.placeOrder(true), clock.pass(5000)]);
    // The first try has left one order and one message behind. Both are subtracted, so the columns
    // count the second try alone.
    expect([asked('shop-place-order').length - 1, said.length - 1, cart.countProduct('tea')]).toEqual([
      orders,
      alerts,
      left,
    ]);
  });

  it.each([{ success: false }, { status: null }])(
    'leaves a second try to the buyer when the status of the first payment is %j',
    async (status) => {
      const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
      const { cart, server, ask, asked } = await startWithCart({ replies });
      await cart.placeOrder(true);
      Object.assign(server.replies, { 'shop-place-order': placed, 'acquiring-payment-status': status });
      const clock = holdClock('2025-12-26T12:00');
      // The server gives no usable status, so the buyer decides. After a no there is still the one
      // order of the first try; after a yes there are 2.
      for (const isWanted of [false, true]) {
        ask.mockResolvedValueOnce(isWanted);
        await Promise.all([cart.placeOrder(true), clock.pass(5000)]);
        expect(asked('shop-place-order')).toHaveLength(isWanted ? 2 : 1);
      }
    },
  );

  // Without a page the sheet can wait only for a payment whose id can be asked about. Either way
  // the buyer gets one message and keeps the cart.
  it.each<[string | null, string[]]>([
    ['p1', ['ShopPaymentModal']],
    [null, []],
  ])('waits for a payment without a page only if it can be watched: id %s', async (payment_id, sheets) => {
    const withoutPage = { ...paysOnline, payment_url: null, payment_id };
    const replies = { 'shop-place-order': withoutPage, 'acquiring-payment-status': { status: 1 } };
    const { cart, opened, said } = await startWithCart({ replies });
    await cart.placeOrder(true);
    expect([opened, said.length, cart.countProduct('tea')]).toEqual([sheets, 1, 2.5]);
  });

  it('shows at the next start, once, an order that was paid while the app was closed', async () => {
    // The sheet never closes, so the app is left in the middle of the payment.
    const sheets = { ShopPaymentModal: () => new Promise(() => undefined) };
    const before = await startWithCart({ replies: { 'shop-place-order': paysOnline }, sheets });
    void before.cart.placeOrder(true);
    await vi.waitFor(() => expect(before.opened).toContain('ShopPaymentModal'));

    const { cart, get, openModal, server } = await restart({
      replies: { 'acquiring-payment-status': { status: 2 } },
    });
    expect(cart.countProduct('tea')).toBe(2.5);
    // The start and a tap on the order button find the same open payment at once. The result must
    // be shown a single time, and the tap must not place a second order.
    await Promise.all([get(OrderPayment).settleOpenPayment(), cart.placeOrder(true)]);
    expect(await get(OrderPayment).settleOpenPayment()).toBe(false);
    // Order type and result come back from storage, where a date can only be text, and the sheet
    // must still get a `Date`.
    expect(openModal.mock.calls.map(([, , inputs]) => inputs)).toMatchObject([
      { orderType: { code: 20 }, result: { order_code: 'A-1', shipping_date: new Date('2025-05-07T14:30') } },
    ]);
    expect(server.calls.map(({ endpoint }) => endpoint)).not.toContain('shop-place-order');
    expect(cart.countProduct('tea')).toBe(0);
  });

  it('knows at the next start what the poll has seen, whatever the server says then', async () => {
    const sheets = { ShopPaymentModal: () => new Promise(() => undefined) };
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 2 } };
    const before = await startWithCart({ replies, sheets });
    void before.cart.placeOrder(true);
    await vi.waitFor(() => expect(before.opened).toContain('ShopPaymentModal'));
    const clock = holdClock('2025-12-26T12:00');
    // The poll sees status 2 in the app that is about to close. The next one hears status 1 and
    // must trust what was noted before.
    before.get(AcquiringCardPaymentService).createSuccessPaymentSubscription('p1');
    await clock.pass(5000);
    vi.useRealTimers();

    const { cart, get } = await restart({ replies: { 'acquiring-payment-status': { status: 1 } } });
    expect([await get(OrderPayment).settleOpenPayment(), cart.countProduct('tea')]).toEqual([true, 0]);
  });

  it.each([
    [2, 'o1'],
    [4, ''],
  ])('after the payment status %i the open order of a table is "%s"', async (status, orderId) => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status } };
    const { cart, get } = await startWithCart({ replies });
    // With a table the order stays open after payment, so that more can be added to it. A refused
    // payment must leave no such order.
    get(OrderStateService).setDeskNumber('7');
    await cart.placeOrder(true);
    expect(get(OrderStateService).getOrderId()).toBe(orderId);
  });

  it('adds to the open order of a table, once the buyer has confirmed, and charges no card that was not shown', async () => {
    let confirms = false;
    const popovers = { createPopover: async () => ({ data: confirms }) };
    // Has to come before the engine starts, since the test module cannot be changed once a service
    // has been taken from it. The popover reads `confirms` at each call, so the answer can change
    // between the two tries.
    TestBed.configureTestingModule({ providers: [{ provide: PopoverCtrlService, useValue: popovers }] });
    const { cart, get, asked, went } = await startWithCart({
      shop: { ...OPEN_SHOP, is_add_order_allow: true },
      replies: { 'get-state': { type: 'in_institution' } },
    });
    get(OrderStateService).setDeskNumber('7');
    get(OrderStateService).setOrderId('o1');
    get(CartStateService).setPaymentType('200');
    get(CartStateService).setAcquiringCardId('mir');
    await cart.placeOrder(true);
    expect(asked('shop-edit-order')).toEqual([]);
    confirms = true;
    await cart.placeOrder(true);
    expect(asked('shop-edit-order')[0].body).toMatchObject({ order_id: 'o1', order_type: 50 });
    // The card was chosen in the state but not shown to the buyer, so the added dishes must not be
    // charged to it.
    expect(asked('shop-edit-order')[0].body).not.toHaveProperty('card_id');
    expect([cart.countProduct('tea'), went]).toEqual([0, ['shop']]);
  });
});
