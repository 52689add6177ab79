import { effect } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import {
  leaveApp,
  OPEN_SALE_POINT,
  product,
  savedCart,
  restart,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import type { CartProducts } from '../cart/cart';
import { CartReports } from '../cart/cart-reports';
import { CartStateService, OrderCartStateService, OrderParamsUserInfoStateService } from '../params';
import { ShopSettingsUtilsService } from '../settings';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { ShopCartService } from './shop-cart-service';

const takeAway = new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз');

beforeEach(() => localStorage.clear());

/** Juice in place of the tea. */
function saveInOtherTab(): string {
  const text = savedCart().replaceAll('"tea"', '"juice"');
  localStorage.setItem(
    Object.keys(localStorage).find((name) => name.endsWith('_cart'))!,
    text,
  );
  return text;
}

it('what changes in a tab out of sight is saved, but never over what the guest has chosen in another one', async () => {
  const { cart, get } = await startOrderEngine();
  const changeOutOfSight = async (type: OrderType) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    get(OrderTypeStateService).setType(type);
    await settle();
    await leaveApp();
  };
  cart.add({ product: product('tea') });
  await leaveApp();
  const before = savedCart();
  await changeOutOfSight(takeAway);
  expect(savedCart()).not.toBe(before);
  const inOtherTab = saveInOtherTab();
  await changeOutOfSight(new OrderType(OrderType.TYPE_DELIVERY, 'Доставка'));
  expect(savedCart()).toBe(inOtherTab);
});

it('the cart that another tab has saved is taken over before it is ordered, and told to the server again', async () => {
  const { cart, get, server, said } = await startOrderEngine({ replies: { 'get-state': {} } });
  const orderType = get(OrderTypeStateService);
  cart.add({ product: product('tea') });
  orderType.setType(takeAway);
  get(OrderSalePointStateService).setOrderSalePoint(get(ShopSettingsUtilsService).findSalePoint('centre'));
  await leaveApp();
  const inOtherTab = saveInOtherTab();
  server.calls.length = 0;

  expect(await cart.placeOrder()).toBe(false);
  await leaveApp();
  expect(Object.keys(get(OrderCartStateService).products)).toEqual(['juice']);
  expect(said).toEqual([expect.stringContaining('в другой вкладке')]);
  expect(savedCart(), 'the other tab finds nothing new').toBe(inOtherTab);
  const asked = server.calls.map(({ endpoint }) => endpoint);
  expect(asked).not.toContain('shop-place-order');
  const told = server.calls.findIndex(({ body }) => JSON.stringify(body).includes('"type":"takeaway"'));
  expect([told >= 0, told < asked.indexOf('shop-calc-cart')]).toEqual([true, true]);
});

describe('after a restart', () => {
  async function leave() {
    const { cart, get } = await startOrderEngine();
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
      const started = restart({
        replies: { 'get-state': () => new Promise<object>((answer) => asked({ started, answer })) },
      });
    });
  }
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

    app.cart.add({ product: product('juice') }); // sums every line anew: the price of the cheese is still known
    expect(app.get(OrderCartStateService).sum).toBe(360);

    const forgotten = await restart({ replies: { 'get-state': { type: 'booking' } } });
    expect(state(forgotten)).toEqual([360, 'Анна', undefined, undefined]);
  });

  it('the saved record alone serves when the server cannot be asked, and nothing of the order is overwritten', async () => {
    await leave();
    const app = await restart({ replies: { 'get-state': 500 } });
    expect(state(app)).toEqual([260, 'Анна', 'Самовывоз', 'centre']);
    const sent = app.server.calls.filter(({ endpoint }) => endpoint === 'set-state').map(({ body }) => body);
    expect(JSON.stringify(sent)).not.toMatch(/brand_id|address_id|"type"/);
  });

  it('nothing is lost when the app is left again before the server has answered', async () => {
    await leave();
    const { started, answer } = await restartWithLateServer();
    await leaveApp();
    expect(savedCart()).toContain('Анна');
    answer({});
    await started;
  });

  it('what the guest does before the server has answered is saved, and the server hears of it after its late reply', async () => {
    await leave();
    const { started, answer } = await restartWithLateServer();
    TestBed.inject(ShopCartService).add({ product: product('juice') });
    TestBed.inject(OrderSalePointStateService).setOrderSalePoint({ ...OPEN_SALE_POINT, id: 'river' });
    await leaveApp();
    expect(savedCart()).toContain('juice');
    answer({ type: 'takeaway', takeaway_physical_sale_point_id: 'centre' });
    const app = await started;
    expect(state(app)).toEqual([360, 'Анна', 'Самовывоз', 'river']);
    const sent = app.server.calls.filter(({ body }) => /"type"|_id"/.test(JSON.stringify(body ?? '')));
    expect(sent.map(({ body }) => body)).toEqual([{ items: { takeaway_physical_sale_point_id: 'river' } }]);
  });

  it.each(['{"products":', '{"products":{"a":{}}}', '{"products":{"a":null}}'])(
    'the stored cart %s counts as none',
    async (text) => {
      await leave();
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
    const left = [1, 2].map(() => (cart.remove({ product: bun }), cart.countProduct('bun')));
    expect(left).toEqual([2, 0]);
  });

  it('stand a removal of a variant that they lack, in steps finer than they count', async () => {
    const { cart } = await startOrderEngine();
    const saffron = product('saffron', { quantity_increment: 0.004 });
    cart.add({ product: saffron, count: 1 });
    cart.remove({ product: saffron, feature: { ...cart.getDefaultFeature(saffron), feature_id: 'other' } });
    expect(cart.countProduct('saffron')).toBe(1);
  });
});

describe("the server's calculation", () => {
  const line = (id: string, more = {}, count = 1) => ({
    product: product(id, more),
    amount: 100 * count,
    count,
  });

  it('is taken over as one change, whatever stands first in it', async () => {
    const items = [line('delivery', { type: 3 }), line('tea', {}, 2)];
    const { cart, get } = await startOrderEngine({
      replies: { 'shop-calc-cart': { items, buyer_name: 'Анна' } },
    });
    cart.add({ product: product('tea') });
    const seen: string[][] = [];
    get(OrderCartStateService).products$.subscribe((products: CartProducts) =>
      seen.push(Object.keys(products)),
    );
    await cart.remoteCalcCart();
    expect(seen).toEqual([['tea'], ['delivery', 'tea']]);
    expect(get(OrderCartStateService)).toMatchObject({ sum: 300, count: 3 });
    expect(get(OrderParamsUserInfoStateService).getName()).toBe('Анна');
  });

  it('is read also with its lines in a map, quantities as text and nothing for what was not chosen', async () => {
    const modifiers = { single: [{ id: 'cheese', name: 'Сыр' }] };
    const modifiers_info = { single: null, groups: null } as never;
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
    const newLine = vi.spyOn(get(CartReports), 'newLine');
    cart.add({ product: product('tea') });
    await cart.remoteCalcCart();
    await cart.remoteCalcCart();
    expect(newLine.mock.calls.map(([{ id }]) => id)).toEqual(['tea', 'gift']);
  });

  it('counts only when it answers the latest request', async () => {
    const answers: ((reply: object) => void)[] = [];
    const wait = () => new Promise<object>((resolve) => answers.push(resolve));
    const { cart, get } = await startOrderEngine({ replies: { 'shop-calc-cart': wait } });
    cart.add({ product: product('tea') });
    const first = cart.remoteCalcCart();
    await vi.waitFor(() => expect(answers.length).toBe(1));
    cart.add({ product: product('tea') });
    const second = cart.remoteCalcCart();
    await vi.waitFor(() => expect(answers.length).toBe(2));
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
    await vi.waitFor(() => expect(server.calls.at(-1)?.endpoint).toBe('shop-calc-cart'));
    cart.clearProducts();
    answer({ items: [line('tea')] });
    await calculation;
    expect([cart.countProduct('tea'), get(CartStateService).loading]).toEqual([0, false]);
  });

  it('may be prepared in a reaction, also with a product that is both bought and promoted', async () => {
    const { cart } = await startOrderEngine();
    cart.add({ product: product('cake') });
    cart.add({ product: product('cake', { is_promotional: true }) });
    let runs = 0;
    TestBed.runInInjectionContext(() => effect(() => void (++runs < 9 && cart.prepareItemsForCart())));
    TestBed.tick();
    expect(runs).toBe(1);
  });

  it('is forgotten with the last line, or the next cart would show the old sum', async () => {
    const reply = { items: [line('tea')], purchaseAmount: 100 };
    const { cart, get } = await startOrderEngine({ replies: { 'shop-calc-cart': reply } });
    for (const empty of [() => cart.remove({ product: product('tea') }), () => cart.clearProducts()]) {
      cart.add({ product: product('tea') });
      await cart.remoteCalcCart();
      expect(get(CartStateService).calcedCart.purchaseAmount).toBe(100);
      empty();
      expect(get(CartStateService).calcedCart).toEqual({});
    }
  });

  it('says what a cart with a present costs, also after a restart, until the cart changes', async () => {
    const reply = { items: [line('tea'), line('present')], purchaseAmount: 100 };
    const before = await startOrderEngine({ replies: { 'shop-calc-cart': reply } });
    before.cart.add({ product: product('tea') });
    await before.cart.remoteCalcCart();
    const { cart, get } = await restart();
    expect(get(OrderCartStateService).sum).toBe(100);
    cart.add({ product: product('tea') });
    expect(get(OrderCartStateService).sum).toBe(300);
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
    expect(cart.prepareItemsForCart().map((row) => row.product.id)).toEqual(['tea']);
    get(CartStateService).setPromocode('МЯТА');
    expect(cart.prepareItemsForCart(true).map(({ id }) => id)).toEqual(['cake', 'tea']);

    cart.clearProducts();
    cart.add({ product: product('delivery', { type: 3 }) });
    expect(cart.spawnRequestItems(get(OrderCartStateService).products)).toEqual([]);
    expect(cart.countProduct('delivery')).toBe(0);
  });
});
