import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { holdClock } from '../../../testing';
import {
  leaveApp,
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  savedCart,
  restart,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { AlertService } from '../../core/alerts';
import { REFUSED, REMOVED } from '../../core/modals';
import { OrderUnderWay } from '../../core/network';
import type { Cart } from '../../core/order-records';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { PaymentCard } from '../cards';
import { CartTabs } from '../cart/cart-tabs';
import { plusDays } from '../moments/moments';
import {
  CartStateService,
  CartStore,
  OrderCartStateService,
  OrderCommentStateService,
  OrderDateTimeStateService,
  OrderParamsUserInfoStateService,
} from '../params';
import {
  PopoverCtrlService,
  RegDeskPopoverTemplateAcceptedOrderComponent,
  RegDeskPopoverTemplateSubmitCartComponent,
} from '../popovers';
import type { ShopCartService } from '../shop-cart';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { AcquiringCardPaymentService } from './acquiring-card-payment-service';
import { LastOrderStore } from './last-order-store';
import { OrderPayment } from './order-payment';

const takeAway = new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз');

beforeEach(() => localStorage.clear());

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

describe('placing an order', () => {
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
    expect(await Promise.all([cart.placeOrder(true), cart.placeOrder(true)])).toEqual([true, false]);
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
      expect.objectContaining({ orderType: expect.objectContaining({ code: 20 }), result, movesOn: true }),
    );
    expect(metrica.buyItems.mock.lastCall?.[0].length).toBe(3);
    expect([get(OrderCartStateService).count, get(OrderTypeStateService).type?.code]).toEqual([0, 20]);
    expect(get(CartStateService).loadingOrder).toBe(false);
  });

  it.each([
    ['needs no payment', placed],
    ['is paid', paysOnline],
  ])('leaves no cart on the device while the result of an order that %s is on show', async (_case, reply) => {
    let seen: unknown[] = [];
    const { cart, get } = await startWithCart({
      replies: { 'shop-place-order': reply, 'acquiring-payment-status': { status: 2 } },
      sheets: {
        ShopOrderResultModal: async () => {
          await settle();
          const atOnce = JSON.parse(savedCart()).count;
          await leaveApp();
          const { count, params } = JSON.parse(savedCart());
          seen = [cart.countProduct('tea'), atOnce, count, params.timeWish, params.acquiringCardId];
        },
      },
    });
    get(OrderDateTimeStateService).setWish({ date: plusDays(new Date(), 2), intervalPeriod: {} });
    get(CartStore).setAcquiringCardId('mir');
    await leaveApp();
    await cart.placeOrder(true);
    expect(seen).toEqual([2.5, 0, 0, null, null]);
  });

  it('waits for another tap when the present of its promo code has gone, though the sum is the same', async () => {
    const [tea, present] = [product('tea'), product('lemonade', { is_promotional: true })].map((dish) => {
      return { product: dish, amount: 100, count: 1 };
    });
    const priced = { paymentAmount: 100, items: [tea, present] };
    const replies = { 'shop-place-order': placed, 'shop-calc-cart': priced };
    const { cart, get, server, said, asked } = await startWithCart({ replies });
    get(CartStateService).setPromocode('МЯТА');
    await cart.remoteCalcCart();
    Object.assign(server.replies, { 'shop-calc-cart': { ...priced, items: [tea] } });
    expect(await cart.placeOrder()).toBe(false);
    expect(said).toEqual([expect.stringContaining('Подарка к заказу больше нет')]);
    expect(await cart.placeOrder()).toBe(true);
    expect(asked('shop-place-order')).toHaveLength(1);
  });

  it('keeps the cart when the server refuses, and refuses an order for nothing unless it books a table', async () => {
    const refusal = { success: false, error_description: 'Кухня закрыта' };
    const { cart, get, said, asked } = await startWithCart({ replies: { 'shop-place-order': refusal } });
    expect(await cart.placeOrder(true)).toBe(false);
    expect([cart.countProduct('tea'), said]).toEqual([2.5, [expect.objectContaining(refusal)]]);

    get(CartStateService).setCalcedCart({ purchaseAmount: 0 });
    expect(await cart.placeOrder(true)).toBe(false);
    expect(said.at(-1)).toContain('Добавьте что-нибудь ещё');
    expect(asked('shop-place-order').length).toBe(1);
    get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_BOOKING));
    await cart.placeOrder(true);
    expect(asked('shop-place-order').length).toBe(2);
  });

  it.each<[string, object | number, boolean, number?]>([
    ['was refused', { success: false }, false],
    ['got no answer', 0, true],
    ['got no answer the day before', 0, false, 24],
    ['was on its way', () => new Promise(() => undefined), true],
  ])(
    'warns of a second order at each tap until the buyer wants it, also after a restart, if the first %s',
    async (_case, reply, isWarned, hoursAgo = 0) => {
      vi.useFakeTimers({ toFake: ['Date'], now: Date.now() - hoursAgo * 60 * 60_000 });
      const before = await startWithCart({ replies: { 'shop-place-order': reply } });
      void before.cart.placeOrder(true);
      await vi.waitFor(() => expect(before.asked('shop-place-order')).toHaveLength(1));
      await settle();
      vi.useRealTimers();

      const { cart, ask } = await restart({ replies: { 'shop-place-order': placed }, answer: false });
      for (let tap = 1; tap <= 2; tap++) expect(await cart.placeOrder(true)).toBe(!isWarned);
      ask.mockResolvedValue(true);
      expect(await cart.placeOrder(true)).toBe(true);
      expect(ask).toHaveBeenCalledTimes(isWarned ? 3 : 0);
    },
  );

  it('charges the saved card only if the shop offers a way to pay, and so has shown the card', async () => {
    for (const payment_types of [OPEN_SHOP.payment_types, {}]) {
      const { cart, get, asked } = await startWithCart({
        shop: { ...OPEN_SHOP, payment_types },
        replies: { 'shop-place-order': placed },
      });
      get(CartStateService).setPaymentType('200');
      get(CartStore).setAcquiringCardId('mir');
      get(PaymentCard).know([{ id: 'mir', card_type: 'МИР', card_number: '2200' }]);
      await cart.placeOrder(true);
      const { card_id } = asked('shop-place-order')[0].body as { card_id?: string };
      expect(card_id).toBe(payment_types === OPEN_SHOP.payment_types ? 'mir' : undefined);
      TestBed.resetTestingModule();
    }
  });

  it('charges the saved card only at the next tap if it turns out after the first that nothing else can pay', async () => {
    const condition = { delivery: { card_online: true } };
    const { cart, get, asked, said, server } = await startWithCart({
      shop: {
        ...OPEN_SHOP,
        is_salepoint_autodetecting: true,
        is_individual_delivery_payment: true,
        delivery_payment_groups: [{ delivery: true, sale_point_ids: ['centre'], condition }],
      },
      replies: { 'shop-place-order': placed, 'get-nearest-sale-point': 500 },
    });
    get(PaymentCard).know([{ id: 'mir', card_type: 'МИР', card_number: '2200' }]);
    get(OrderTypeStateService).setType(new OrderType(10));
    get(OrderSalePointStateService).setDeliveryAddressId('home');
    get(OrderSalePointStateService).setDeliverySalePointId(null);
    await settle();
    server.replies['get-nearest-sale-point'] = { result: { id: 'centre' } };
    expect([await cart.placeOrder(true), asked('shop-place-order')]).toEqual([false, []]);
    expect(said).toEqual([expect.stringContaining('сохранённой картой')]);
    expect(await cart.placeOrder(true)).toBe(true);
    expect(asked('shop-place-order')).toMatchObject([{ body: { payment_type: '200', card_id: 'mir' } }]);
  });

  it('keeps no new card that the guest did not want kept, nor that of the next order unasked', async () => {
    const { cart, get, asked } = await startWithCart({ replies: { 'shop-place-order': placed } });
    get(CartStateService).setPaymentType('200');
    get(CartStore).setActiveValueForNewCard(true);
    get(CartStore).changeBindValueForNewCard();
    await cart.placeOrder(true);
    cart.add({ product: product('soup') });
    await cart.placeOrder(true);
    const sent = asked('shop-place-order').map(({ body }) => body);
    expect(sent).toMatchObject([{ allowCardBinding: false }, { allowCardBinding: false }]);
  });

  it('says that a refused order has cost the promo code, and has the cart priced anew', async () => {
    const refusal = { success: false, error_description: 'Кухня закрыта' };
    const { cart, get, asked, said } = await startWithCart({ replies: { 'shop-place-order': refusal } });
    get(CartStateService).setPromocode('МЯТА');
    await cart.placeOrder(true);
    expect(said).toEqual(['Кухня закрыта<br>Промокод больше не учитывается.']);
    await vi.waitFor(() => expect(asked('shop-calc-cart').at(-1)?.body).toMatchObject({ promocodeText: '' }));
  });

  describe('without an answer', () => {
    const mayBeTaken = expect.objectContaining({ header: 'Заказ мог быть принят' });

    const late = async () => {
      await new Promise((resolve) => setTimeout(resolve, 400));
      return 0;
    };
    it.each<[string, number | (() => Promise<number>), boolean, boolean]>([
      ['has broken', 0, true, true],
      ['has failed at the server', 502, true, true],
      ['was gone before', 0, false, false],
      ['is wrongly called offline, and has failed at the server', 502, false, true],
      ['is wrongly called offline, and has broken', late, false, true],
    ])('of a line that %s', async (_case, reply, onLine, mayStand) => {
      const { cart, get, ask, said, went } = await startWithCart({ replies: { 'shop-place-order': reply } });
      get(CartStateService).setPromocode('МЯТА');
      vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(onLine);
      expect(await cart.placeOrder(true)).toBe(false);
      expect(ask.mock.calls).toEqual(mayStand ? [[mayBeTaken]] : []);
      expect(said).toEqual(
        mayStand
          ? []
          : [expect.objectContaining({ error_description: expect.stringContaining('подключения') })],
      );
      expect([went, get(CartStateService).promocode]).toEqual([mayStand ? ['orders'] : [], 'МЯТА']);
    });

    it('the guest hears of it, also after the word for another order in another tab', async () => {
      const { cart, get, ask } = await startWithCart({
        replies: {
          'shop-place-order': async () => {
            await settle();
            localStorage.removeItem(Object.keys(localStorage).find((key) => key.endsWith('Unanswered'))!);
            await get(CartTabs).catchUp();
            return 0;
          },
        },
        answer: false,
      });
      for (let tap = 1; tap <= 2; tap++) {
        await cart.placeOrder(true);
        expect(ask.mock.calls).toEqual(Array(tap).fill([mayBeTaken]));
      }
    });

    it('the guest who has closed the app hears of it at the next start, once', async () => {
      const before = await startWithCart({
        replies: { 'shop-place-order': () => new Promise(() => undefined) },
      });
      void before.cart.placeOrder(true);
      await vi.waitFor(() => expect(before.asked('shop-place-order')).toHaveLength(1));
      for (const times of [1, 0]) {
        const { get, ask } = await restart({ answer: false });
        await get(OrderPayment).tellOfLast();
        expect(ask.mock.calls).toEqual(Array(times).fill([mayBeTaken]));
      }
    });
  });

  describe('whose outcome has not been read', () => {
    const ORDERS = { 'needs no payment': placed, 'is paid': paysOnline };
    const CASES = Object.entries(ORDERS).map(([name, reply]) => ({
      name,
      replies: { 'shop-place-order': reply, 'acquiring-payment-status': { status: 2 } },
    }));

    it.each(CASES)(
      'an order that $name is told of at the next start, for some hours',
      async ({ replies }) => {
        const sheets = { ShopOrderResultModal: () => new Promise(() => undefined) };
        const before = await startWithCart({ replies, sheets });
        void before.cart.placeOrder(true);
        await vi.waitFor(() => expect(before.opened).toContain('ShopOrderResultModal'));
        expect(before.get(OrderUnderWay).isOn()).toBe(true);

        const later = async (hours: number) => {
          vi.spyOn(Date, 'now').mockReturnValue(new Date().getTime() + hours * 3_600_000);
          const { get, openModal } = await restart({ replies, sheets });
          void get(OrderPayment).tellOfLast();
          await settle();
          return openModal.mock.calls.map(([, , inputs]) => inputs);
        };
        const shown = { orderType: { code: 20 }, result: { order_code: 'A-1' }, movesOn: false };
        expect(await later(2)).toMatchObject([shown]);
        expect(await later(4)).toEqual([]);
      },
    );

    it.each(
      CASES.flatMap((order) => [
        { ...order, sheet: 'is refused', open: () => REFUSED },
        { ...order, sheet: 'is taken away', open: () => REMOVED },
        { ...order, sheet: 'does not come', open: () => Promise.reject(new Error('no connection')) },
      ]),
    )('an alert has the number of an order that $name if the sheet $sheet', async ({ replies, open }) => {
      vi.spyOn(console, 'error').mockReturnValue();
      const { cart, get, said } = await startWithCart({ replies, sheets: { ShopOrderResultModal: open } });
      const alert = vi.spyOn(get(AlertService), 'alert').mockResolvedValueOnce(false); // nor may this be shown
      expect(await cart.placeOrder(true)).toBe(true);
      expect(alert).toHaveBeenCalledWith('Заказ принят', expect.stringContaining('A-1'));
      expect(get(OrderUnderWay).isOn()).toBe(false);

      for (const times of [1, 0]) {
        const { get: getLater, opened } = await restart();
        await getLater(OrderPayment).tellOfLast();
        expect(opened).toHaveLength(times);
      }
      expect(said).toEqual([]);
    });

    it.each([
      ['a new order', ''],
      ['an addition', 'o1'],
    ])('%s at a table is told of at the next start', async (_case, openOrder) => {
      const asked = vi.fn();
      const createPopover = async (popover: unknown) => {
        asked(popover);
        return popover === RegDeskPopoverTemplateSubmitCartComponent
          ? { data: true }
          : new Promise(() => undefined);
      };
      TestBed.configureTestingModule({
        providers: [{ provide: PopoverCtrlService, useValue: { createPopover } }],
      });
      const { cart, get } = await startWithCart({
        shop: { ...OPEN_SHOP, is_add_order_allow: true },
        replies: { 'shop-place-order': placed, 'get-state': { type: 'in_institution' } },
      });
      get(OrderStateService).setDeskNumber('7');
      get(OrderStateService).setOrderId(openOrder);
      void cart.placeOrder(true);
      await vi.waitFor(() =>
        expect(asked).toHaveBeenCalledWith(RegDeskPopoverTemplateAcceptedOrderComponent),
      );
      for (const isThere of [true, false]) {
        const { get: getLater, said } = await restart();
        if (isThere) getLater(OrderStateService).setDeskNumber('7');
        vi.spyOn(getLater(AlertService), 'alert').mockImplementationOnce(
          async (_header, text) => !said.push(text),
        );
        await getLater(OrderPayment).tellOfLast();
        expect(said).toEqual([isThere ? expect.stringContaining('Официант') : 'Заказ принят.']);
      }
    });

    it.each<[string, object | number, string]>([
      ['was refused', { status: 4 }, 'Попробуйте еще раз'],
      ['is not there yet', { status: 1 }, 'Попробуйте еще раз'],
      ['nobody knows of', 500, 'чтобы не заплатить дважды'],
      ['is asked about in vain', () => new Promise(() => undefined), 'чтобы не заплатить дважды'],
    ])('a payment that %s is told of until the alert has been closed', async (_case, status, text) => {
      const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': status };
      const patiently = async (step: () => Promise<unknown>) => {
        const clock = holdClock('2025-12-26T12:00');
        await Promise.all([step(), clock.pass(25_000)]);
        vi.useRealTimers();
      };
      const { cart, get, ask } = await startWithCart({ replies });
      ask.mockResolvedValueOnce(undefined);
      vi.spyOn(get(AlertService), 'error').mockResolvedValueOnce(false);
      await patiently(() => cart.placeOrder(true));

      for (const told of [[expect.stringContaining(text)], []]) {
        const later = await restart({ replies });
        await patiently(() => later.get(OrderPayment).tellOfLast());
        const questions = later.ask.mock.calls as unknown as { message: string }[][];
        expect([...later.said, ...questions.map(([{ message }]) => message)]).toEqual(told);
      }
    });
  });

  it.each<[string, { bankSays?: boolean; isRead: boolean; later: string[] }]>([
    ['no news to a guest who has read that it failed', { isRead: true, later: [] }],
    [
      'news to a guest who has read that the money will come',
      { bankSays: true, isRead: true, later: ['Попробуйте еще раз'] },
    ],
    [
      'the only news to a guest who has read nothing yet',
      { bankSays: true, isRead: false, later: ['Попробуйте еще раз'] },
    ],
  ])(
    'a payment that is refused while the app is closed is %s',
    async (_case, { bankSays, isRead, later }) => {
      const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
      const { cart, get } = await startWithCart({ replies, sheets: { ShopPaymentModal: () => bankSays } });
      if (!isRead) vi.spyOn(get(AlertService), 'alert').mockResolvedValue(false);
      const clock = holdClock('2025-12-26T12:00');
      await Promise.all([cart.placeOrder(true), clock.pass(25_000)]);
      vi.useRealTimers();

      const { get: getLater, said } = await restart({
        replies: { 'acquiring-payment-status': { status: 4 } },
      });
      for (let visit = 1; visit <= 2; visit++) await getLater(OrderPayment).tellOfLast();
      expect(said).toEqual(later.map((text) => expect.stringContaining(text)));
    },
  );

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

  it('leaves a guest where they are who has gone on to another page before the order is paid', async () => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 2 } };
    const { cart, get, openModal, went } = await startWithCart({ replies });
    vi.spyOn(get(Router), 'url', 'get').mockReturnValue('/shop/product-list/desserts');
    expect(await cart.placeOrder(true)).toBe(true);
    expect([openModal.mock.lastCall?.[2], went]).toMatchObject([{ movesOn: false }, []]);
  });

  it('never tells a buyer who has paid that he has not: a lost answer is asked for again, later failures stay ours', async () => {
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
    const statuses = [0, { status: 1 }, { status: 3 }, { status: 4 }];
    const ShopPaymentModal = async () => {
      const clock = holdClock('2025-12-26T12:00');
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
    ['cannot be asked for any more', 0, 1, 0, 0],
  ])('looks before a second try at a payment that %s', async (_case, status, orders, alerts, left) => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
    const { cart, server, said, asked } = await startWithCart({ replies });
    await cart.placeOrder(true);
    Object.assign(server.replies, { 'shop-place-order': placed, 'acquiring-payment-status': status });
    const clock = holdClock('2025-12-26T12:00');
    await Promise.all([cart.placeOrder(true), clock.pass(5000)]);
    expect([asked('shop-place-order').length - 1, said.length - 1, cart.countProduct('tea')]).toEqual([
      orders,
      alerts,
      left,
    ]);
  });

  it.each<[string, object | number]>([
    ['a refusal', { success: false }],
    ['no status', { status: null }],
    ['HTTP 404', 404],
    ['HTTP 500', 500],
    ['silence', 0],
  ])(
    'leaves another order to the buyer when the status of money that may come is %s',
    async (_case, status) => {
      const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
      const sheets = { ShopPaymentModal: () => true };
      const { cart, server, ask, asked } = await startWithCart({ replies, sheets });
      const clock = holdClock('2025-12-26T12:00');
      const tap = () => Promise.all([cart.placeOrder(true), clock.pass(25_000)]);
      await tap();
      Object.assign(server.replies, { 'shop-place-order': placed, 'acquiring-payment-status': status });
      for (const isWanted of [false, true]) {
        ask.mockResolvedValueOnce(isWanted);
        await tap();
        expect(asked('shop-place-order')).toHaveLength(isWanted ? 2 : 1);
      }
    },
  );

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
    const sheets = { ShopPaymentModal: () => new Promise(() => undefined) };
    const before = await startWithCart({ replies: { 'shop-place-order': paysOnline }, sheets });
    void before.cart.placeOrder(true);
    await vi.waitFor(() => expect(before.opened).toContain('ShopPaymentModal'));

    const { cart, get, openModal, server } = await restart({
      replies: { 'acquiring-payment-status': { status: 2 } },
    });
    expect(cart.countProduct('tea')).toBe(2.5);
    await Promise.all([get(OrderPayment).tellOfLast(), cart.placeOrder(true)]);
    await get(OrderPayment).tellOfLast();
    expect(openModal.mock.calls.map(([, , inputs]) => inputs)).toMatchObject([
      { orderType: { code: 20 }, result: { order_code: 'A-1', shipping_date: new Date('2025-05-07T14:30') } },
    ]);
    expect(server.calls.map(({ endpoint }) => endpoint)).not.toContain('shop-place-order');
    expect(cart.countProduct('tea')).toBe(0);
  });

  it('orders no more unasked after a start that has taken the bank’s page away, where the guest may just have paid', async () => {
    const sheets = { ShopPaymentModal: () => new Promise(() => undefined) };
    const before = await startWithCart({ replies: { 'shop-place-order': paysOnline }, sheets });
    void before.cart.placeOrder(true);
    await vi.waitFor(() => expect(before.opened).toContain('ShopPaymentModal'));

    const replies = { 'acquiring-payment-status': { status: 1 }, 'shop-place-order': placed };
    const { cart, ask } = await restart({ replies, answer: false });
    expect([await cart.placeOrder(true), ask.mock.calls.length, cart.countProduct('tea')]).toEqual([
      false,
      1,
      2.5,
    ]);
  });

  it('orders no more unasked after the line has broken over the bank’s page, where the guest may just have paid', async () => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': 0 };
    const { cart, server, ask, asked } = await startWithCart({ replies, answer: false });
    const clock = holdClock('2025-12-26T12:00');
    await Promise.all([cart.placeOrder(true), clock.pass(5000)]);
    server.replies['acquiring-payment-status'] = { status: 1 };
    ask.mockClear();
    expect(await cart.placeOrder(true)).toBe(false);
    expect([ask.mock.calls.length, asked('shop-place-order').length]).toEqual([1, 1]);
  });

  it.each([
    ['shows the number', 2],
    ['holds up no order', 1],
  ])('waits at the next start for the money of a guest who was paying, and %s', async (_case, status) => {
    const sheets = { ShopPaymentModal: () => new Promise(() => undefined) };
    const before = await startWithCart({ replies: { 'shop-place-order': paysOnline }, sheets });
    void before.cart.placeOrder(true);
    await vi.waitFor(() => expect(before.opened).toContain('ShopPaymentModal'));

    const replies = { 'acquiring-payment-status': { status: 1 } };
    const { cart, get, server, ask, opened } = await restart({ replies, answer: false });
    const clock = holdClock(new Date());
    const isTold = get(OrderPayment).tellOfLast();
    await clock.pass(5000);
    server.replies['acquiring-payment-status'] = { status };
    if (status === 1) void cart.placeOrder(true);
    await clock.pass(20_000);
    vi.useRealTimers();
    await isTold;
    expect([opened, ask.mock.calls.length]).toEqual(status === 1 ? [[], 1] : [['ShopOrderResultModal'], 0]);
  });

  it('knows at the next start what the poll has seen, whatever the server says then', async () => {
    const sheets = { ShopPaymentModal: () => new Promise(() => undefined) };
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 2 } };
    const before = await startWithCart({ replies, sheets });
    void before.cart.placeOrder(true);
    await vi.waitFor(() => expect(before.opened).toContain('ShopPaymentModal'));
    const clock = holdClock('2025-12-26T12:00');
    before.get(AcquiringCardPaymentService).createSuccessPaymentSubscription('p1');
    await clock.pass(5000);
    vi.useRealTimers();

    const { cart, get, opened } = await restart({ replies: { 'acquiring-payment-status': { status: 1 } } });
    await get(OrderPayment).tellOfLast();
    expect([opened, cart.countProduct('tea')]).toEqual([['ShopOrderResultModal'], 0]);
  });

  describe('when the bank’s page says that it is paid', () => {
    /** The guest waits as long as the app does. */
    const order = async (statuses: (object | number)[], ShopPaymentModal: () => unknown = () => true) => {
      const last = statuses.at(-1)!;
      const app = await startWithCart({
        replies: {
          'shop-place-order': paysOnline,
          'acquiring-payment-status': () => statuses.shift() ?? last,
        },
        sheets: { ShopPaymentModal },
      });
      const clock = holdClock('2025-12-26T12:00');
      const [isPaid] = await Promise.all([app.cart.placeOrder(true), clock.pass(30_000)]);
      vi.useRealTimers();
      return { ...app, isPaid };
    };

    it('waits until the server knows it too', async () => {
      const { isPaid, opened, said, cart } = await order([{ status: 1 }, 500, { status: 1 }, { status: 2 }]);
      expect([isPaid, opened.at(-1), said, cart.countProduct('tea')]).toEqual([
        true,
        'ShopOrderResultModal',
        [],
        0,
      ]);
    });

    it.each<[string, object[], string | undefined]>([
      ['comes late', [{ status: 1 }, { status: 2 }], undefined],
      ['does not come', [{ status: 1 }], 'чтобы не заплатить дважды'],
    ])(
      'waits, too, if the guest has sent the page and closed it, and the money %s',
      async (_case, statuses, text) => {
        const leave = () => TestBed.inject(AcquiringCardPaymentService).noteSent('p1');
        const { isPaid, opened, said, ask, cart, asked } = await order(statuses, leave);
        const isShown = opened.includes('ShopOrderResultModal');
        const questions = ask.mock.calls as unknown as { message: string }[][];
        expect([isPaid, isShown, said, questions.map(([{ message }]) => message)]).toEqual([
          !text,
          !text,
          [],
          text ? [expect.stringContaining(text)] : [],
        ]);
        if (!text) return;
        ask.mockClear().mockResolvedValue(false);
        await cart.placeOrder(true);
        expect([ask.mock.calls.length, asked('shop-place-order').length]).toEqual([1, 1]);
      },
    );

    it('calls only a refusal a failure', async () => {
      const { isPaid, said, cart } = await order([{ status: 1 }, { status: 4 }]);
      expect([isPaid, said, cart.countProduct('tea')]).toEqual([
        false,
        [expect.stringContaining('Попробуйте еще раз')],
        2.5,
      ]);
    });

    it.each<[string, object | number]>([
      ['does not know of the money', { status: 1 }],
      ['gives no answer', 0],
    ])(
      'asks for no second payment while the server %s, and orders no more unasked',
      async (_case, status) => {
        const { isPaid, said, cart } = await order([status]);
        expect([isPaid, said, cart.countProduct('tea')]).toEqual([
          false,
          [expect.stringContaining('среди своих заказов')],
          2.5,
        ]);

        const replies = { 'acquiring-payment-status': { status: 1 }, 'shop-place-order': placed };
        const later = await restart({ replies, answer: false });
        for (let tap = 1; tap <= 2; tap++) {
          expect(await later.cart.placeOrder(true)).toBe(false);
          expect(later.ask).toHaveBeenCalledTimes(tap);
        }
        expect(later.ask).toHaveBeenCalledWith(
          expect.objectContaining({ header: 'Прошлый заказ мог быть оплачен' }),
        );
      },
    );
  });

  it('shows the late payment of an order that was given up, and leaves the new cart with all that belongs to it', async () => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
    const { cart, get, server, openModal, asked, went } = await startWithCart({ replies });
    await cart.placeOrder(true);
    cart.clearProducts();
    cart.add({ product: product('soup') });
    get(CartStateService).setPromocode('МЯТА');
    Object.assign(server.replies, { 'shop-place-order': placed, 'acquiring-payment-status': { status: 2 } });

    await cart.placeOrder(true);
    expect(openModal.mock.lastCall?.[2]).toMatchObject({
      result: { order_code: 'A-1' },
      earlierDay: expect.any(String),
      movesOn: false,
    });
    expect([cart.countProduct('soup'), get(CartStateService).promocode, went]).toEqual([1, 'МЯТА', []]);
    expect([get(OrderTypeStateService).type, asked('shop-place-order').length]).toEqual([takeAway, 1]);
    await cart.placeOrder(true);
    expect(asked('shop-place-order')[1].body).toMatchObject({ items: [{ id: 'soup' }] });
  });

  it.each<[string, (cart: ShopCartService) => void, number, cafe?: null]>([
    ['what it was for, with its café', () => undefined, 0, null],
    ['only what it was for', (cart) => cart.add({ product: product('tea'), count: 1 }), 1],
    [
      'nothing that was put in anew',
      (cart) => {
        cart.remove({ product: product('tea'), count: 2 });
        cart.add({ product: product('tea'), count: 3 });
      },
      3,
    ],
    [
      'its comment, if the guest has taken out the dishes',
      (cart) => {
        cart.add({ product: product('soup') });
        cart.remove({ product: product('tea'), count: 2.5 });
      },
      0,
    ],
    [
      'its comment, if the guest has taken out all dishes',
      (cart) => cart.remove({ product: product('tea'), count: 2.5 }),
      0,
    ],
    ['its comment, if the guest has emptied the cart by its bin', (cart) => cart.clearProducts(), 0],
  ])('a late payment takes out of the cart %s', async (_case, change, left, cafe) => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
    const { cart, get, server } = await startWithCart({ replies });
    const comment = get(OrderCommentStateService);
    comment.setComment('Без сахара');
    await settle();
    await cart.placeOrder(true);
    change(cart);
    const place = get(OrderSalePointStateService);
    place.setOrderSalePoint({ ...OPEN_SALE_POINT, id: 'park' });
    server.replies['acquiring-payment-status'] = { status: 2 };
    await get(OrderPayment).tellOfLast();
    expect([cart.countProduct('tea'), comment.comment]).toEqual([left, '']);
    expect(place.orderSalePoint?.id ?? null).toBe(cafe === null ? null : 'park');
  });

  it.each<[string, (cart: ShopCartService) => void]>([
    ['by its bin', (cart) => cart.clearProducts()],
    ['dish by dish', (cart) => cart.remove({ product: product('tea'), count: 2.5 })],
  ])(
    'a late payment takes its own time and card along, but nothing that the guest has chosen since they emptied the cart %s',
    async (_case, empty) => {
      const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
      const saved: unknown[] = [];
      const ShopOrderResultModal = async () => {
        await leaveApp();
        saved.push(JSON.parse(savedCart()).params);
      };
      const { cart, get, server } = await startWithCart({ replies, sheets: { ShopOrderResultModal } });
      const now = new Date();
      const choose = async (day: number, card: string, comment: string, brand: string) => {
        const date = plusDays(now, day);
        get(CartStore).checkAndChangeOrderTime({ date, isNearestTime: false, intervalPeriod: {} });
        get(CartStore).setAcquiringCardId(card);
        get(OrderCommentStateService).setComment(comment);
        get(OrderSalePointStateService).setBrandId(brand);
        await settle();
        return get(CartStore).cartParams;
      };
      const payLate = async (chooseNext: () => unknown) => {
        server.replies['acquiring-payment-status'] = { status: 1 };
        if (!cart.countProduct('tea')) cart.add({ product: product('tea'), count: 2.5 });
        await choose(2, 'mir', 'Без сахара', 'tea-house');
        await cart.placeOrder(true);
        empty(cart);
        await chooseNext();
        server.replies['acquiring-payment-status'] = { status: 2 };
        await get(OrderPayment).tellOfLast();
        return JSON.parse(JSON.stringify([get(CartStore).cartParams, saved.pop()]));
      };

      for (const left of await payLate(() => undefined))
        expect(left).toMatchObject({
          timeWish: null,
          acquiringCardId: null,
          comment: '',
          brandId: 'tea-house',
        });
      for (const [day, card] of [[3, 'visa'] as const, [2, 'mir'] as const]) {
        let next: unknown;
        for (const left of await payLate(async () => (next = await choose(day, card, 'Без лука', 'pizza'))))
          expect(left).toEqual(JSON.parse(JSON.stringify(next)));
      }
    },
  );

  it('tells of the order that was sent, and keeps what the guest has chosen for the next one meanwhile', async () => {
    const { cart, get, openModal } = await startWithCart({
      replies: {
        'shop-place-order': () => {
          cart.add({ product: product('tea') });
          cart.add({ product: product('soup'), count: 2 });
          get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_PREORDER));
          get(CartStateService).setPromocode('МЯТА');
          return placed;
        },
      },
      sheets: {
        ShopOrderResultModal: async () => {
          await leaveApp();
          saved = JSON.parse(savedCart());
        },
      },
    });
    let saved: Partial<Cart> = {};
    get(CartStateService).setPromocode('СДОБА15');
    get(CartStateService).setWriteOffBonus(100);
    get(OrderSalePointStateService).setBrandId('tea-house');
    await settle();
    await cart.placeOrder();
    expect(openModal.mock.lastCall?.[2]).toMatchObject({ orderType: { code: 20 } });
    expect([cart.countProduct('tea'), cart.countProduct('soup'), saved.count]).toEqual([1, 2, 3]);
    for (const params of [saved.params, get(CartStore).cartParams])
      expect(params).toMatchObject({ promocode: 'МЯТА', writeOffBonus: 0 });
    expect([get(OrderTypeStateService).type?.code, get(OrderSalePointStateService).brandId]).toEqual([
      OrderType.TYPE_PREORDER,
      'tea-house',
    ]);
  });

  it('tells the server of a changed type only once it has answered the order, which would be of that type else', async () => {
    const { cart, get, asked } = await startWithCart({
      replies: {
        'shop-place-order': async () => {
          get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_PREORDER));
          await settle();
          toldMeanwhile = types();
          return placed;
        },
      },
    });
    let toldMeanwhile: unknown[] = [];
    const types = () =>
      asked('set-state').flatMap(({ body }) => (body as { items: { type?: string } }).items.type ?? []);
    await cart.placeOrder(true);
    await settle();
    expect([toldMeanwhile, types()]).toEqual([['takeaway'], ['takeaway', 'preorder']]);
  });

  it.each<[string, object, string]>([
    ['an order', placed, 'shop-place-order'],
    ['its money', paysOnline, 'acquiring-payment-status'],
  ])('keeps what another tab has put into the cart while %s was awaited', async (_case, reply, awaited) => {
    const addInOtherTab = async () => {
      await leaveApp();
      const key = Object.keys(localStorage).find((name) => name.endsWith('_cart'))!;
      const { products, ...cart } = JSON.parse(savedCart());
      const soup = { product: product('soup'), features: {}, count: 1, sum: 100 };
      soup.features = { '': { feature: { feature_id: '' }, count: 1, sum: 100 } };
      localStorage.setItem(key, JSON.stringify({ ...cart, products: { ...products, soup } }));
    };
    const replies = { 'shop-place-order': reply, 'acquiring-payment-status': { status: 2 } };
    const answer = async () => {
      await addInOtherTab();
      return replies[awaited as keyof typeof replies];
    };
    const { cart } = await startWithCart({ replies: { ...replies, [awaited]: answer } });
    await cart.placeOrder(true);
    expect([cart.countProduct('tea'), cart.countProduct('soup')]).toEqual([0, 1]);
  });

  it('knows what was ordered even if the app ends over the bank’s page', async () => {
    let marked: unknown;
    const ShopPaymentModal = async () => {
      await new Promise((resolve) => setTimeout(resolve));
      marked = JSON.parse(savedCart() || '{}').ordered;
    };
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
    const { cart } = await startWithCart({ replies, sheets: { ShopPaymentModal } });
    await cart.placeOrder(true);
    expect(marked).toEqual({ tea: 2.5 });
  });

  it('hands the dishes of an order that stands to no other tab', async () => {
    const write = vi.spyOn(Storage.prototype, 'setItem');
    const answer = () => {
      write.mockClear();
      return placed;
    };
    const { cart } = await startWithCart({ replies: { 'shop-place-order': answer } });
    await cart.placeOrder(true);
    await leaveApp();
    const carts = write.mock.calls.filter(([key]) => key.endsWith('_cart')).map(([, text]) => text);
    write.mockRestore();
    expect(carts.length).toBeGreaterThan(0);
    expect(carts.filter((text) => text.includes('"tea"'))).toEqual([]);
  });

  it('leaves what another tab has put into the cart and begun to pay while the result stood open', async () => {
    const stored = (name: string) => Object.keys(localStorage).find((key) => key.endsWith(name))!;
    const fillInOtherTab = async () => {
      await leaveApp();
      const cart = JSON.parse(savedCart());
      const line = { product: product('soup'), features: {}, count: 1, sum: 100 };
      localStorage.setItem(
        stored('_cart'),
        JSON.stringify({ ...cart, products: { soup: line }, count: 1, sum: 100 }),
      );
      localStorage.setItem(stored('_lastOrder'), JSON.stringify({ order: { order_id: 'o2' } }));
      await get(CartTabs).catchUp();
    };
    const { cart, get } = await startWithCart({
      replies: { 'shop-place-order': placed },
      sheets: { ShopOrderResultModal: fillInOtherTab },
    });
    await cart.placeOrder(true);
    await leaveApp();
    expect(Object.keys(JSON.parse(savedCart()).products)).toEqual(['soup']);
    expect(get(LastOrderStore).read()?.order.order_id).toBe('o2');
  });

  it.each([
    ['sent an order', 'isOrderUnanswered', Date.now()],
    ['begun to pay one', 'lastOrder', { order: { order_id: 'o2', payment_id: 'p2' }, money: 'awaited' }],
  ])(
    'orders nothing unasked when another tab has %s while this one was getting ready',
    async (_case, name, value) => {
      const { cart, get, ask, asked, server } = await startWithCart({
        replies: { 'shop-place-order': placed, 'acquiring-payment-status': { status: 1 } },
        answer: false,
      });
      await leaveApp();
      const key = Object.keys(localStorage).find((stored) => stored.endsWith('_cart'))!;
      server.replies['set-state'] = () => {
        localStorage.setItem(key.replace(/cart$/, name), JSON.stringify(value));
        return {};
      };
      get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_PREORDER));
      for (let tap = 1; tap <= 2; tap++) expect(await cart.placeOrder(true)).toBe(false);
      expect(ask).toHaveBeenCalled();
      expect(asked('shop-place-order')).toEqual([]);
    },
  );

  it('goes on asking about a payment that may come when the next order was not taken', async () => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': 500 };
    const { cart, server, ask, asked } = await startWithCart({ replies });
    const clock = holdClock('2025-12-26T12:00');
    const order = async () => (await Promise.all([cart.placeOrder(true), clock.pass(5000)]))[0];
    await order();
    const closed = { error: 'Кухня закрыта' };
    Object.assign(server.replies, { 'shop-place-order': closed, 'acquiring-payment-status': { status: 1 } });
    expect(await order()).toBe(false);
    ask.mockClear().mockResolvedValue(false);
    expect(await order()).toBe(false);
    expect([ask.mock.calls.length, asked('shop-place-order').length]).toEqual([1, 2]);
  });

  it('calls it no error when the guest has paid in another tab while the question stood', async () => {
    const { cart, get, ask, said } = await startWithCart({ replies: { 'shop-place-order': 0 } });
    await cart.placeOrder(true);
    ask.mockImplementation(async () => {
      cart.clearProducts();
      get(CartStateService).setCalcedCart({ purchaseAmount: 0 });
      return true;
    });
    expect([await cart.placeOrder(true), said]).toEqual([false, []]);
  });

  it('orders nothing when the guest changes the cart before the order has gone', async () => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
    const { cart, server, asked } = await startWithCart({ replies });
    await cart.placeOrder(true);
    server.replies['acquiring-payment-status'] = () => {
      cart.add({ product: product('soup') });
      return { status: 1 };
    };
    expect(await cart.placeOrder(true)).toBe(false);
    expect([asked('shop-place-order').length, cart.countProduct('soup')]).toEqual([1, 1]);
  });

  it('orders nothing when the guest leaves the page before the order has gone, and takes the next tap', async () => {
    const { cart, get, server, asked, said } = await startWithCart({
      replies: { 'shop-place-order': placed },
    });
    let fail = (): void => undefined;
    server.replies['shop-calc-cart'] = () => new Promise<number>((answer) => (fail = () => answer(0)));
    const order = cart.placeOrder(true);
    await vi.waitFor(() => expect(asked('shop-calc-cart')).toHaveLength(1));
    await get(Router).navigateByUrl('/?left');
    expect([await order, cart.isBusy()]).toEqual([false, false]);
    fail();
    await settle();
    expect([asked('shop-place-order'), said]).toEqual([[], []]);

    server.replies['shop-calc-cart'] = {};
    expect(await cart.placeOrder(true)).toBe(true);
  });

  it('tells that the last order is paid also to a guest who leaves the page while the server is asked', async () => {
    const replies = { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 1 } };
    const { cart, get, server, asked, opened } = await startWithCart({ replies });
    await cart.placeOrder(true);
    server.replies['acquiring-payment-status'] = async () => {
      await get(Router).navigateByUrl('/?left');
      return { status: 2 };
    };
    expect(await cart.placeOrder(true)).toBe(false);
    expect([opened.at(-1), asked('shop-place-order').length, cart.countProduct('tea')]).toEqual([
      'ShopOrderResultModal',
      1,
      0,
    ]);
  });

  it.each([
    { is_add_order_allow: false, left: 2.5, told: 'Попробуйте еще раз' },
    { is_add_order_allow: true, left: 0, told: 'Официант' },
  ])(
    'a table knows its order before that is paid; with $is_add_order_allow for more orders the waiter has the dishes',
    async ({ is_add_order_allow, left, told }) => {
      const popovers = { createPopover: async () => ({ data: true }) };
      TestBed.configureTestingModule({ providers: [{ provide: PopoverCtrlService, useValue: popovers }] });
      const { cart, get, said } = await startWithCart({
        shop: { ...OPEN_SHOP, is_add_order_allow },
        replies: { 'shop-place-order': paysOnline, 'acquiring-payment-status': { status: 4 } },
      });
      get(OrderStateService).setDeskNumber('7');
      await cart.placeOrder(true);
      expect([get(OrderStateService).getOrderId(), cart.countProduct('tea'), said]).toEqual([
        'o1',
        left,
        [expect.stringContaining(told)],
      ]);
    },
  );

  it('tells a guest who confirms an order after the restaurant has closed the table that nothing is ordered', async () => {
    const createPopover = async () => {
      TestBed.inject(OrderStateService).clearRegisteredDesk();
      return { data: true };
    };
    TestBed.configureTestingModule({
      providers: [{ provide: PopoverCtrlService, useValue: { createPopover } }],
    });
    const { cart, get, asked, said } = await startWithCart({
      shop: { ...OPEN_SHOP, is_add_order_allow: true },
    });
    get(OrderStateService).setDeskNumber('7');
    expect(await cart.placeOrder()).toBe(false);
    expect([asked('shop-place-order'), said]).toEqual([[], [expect.stringContaining('не отправлен')]]);
    expect(cart.countProduct('tea')).toBeGreaterThan(0);
  });

  it('adds to the open order of a table, once the buyer has confirmed, and charges no card that was not shown', async () => {
    let confirms = false;
    const popovers = { createPopover: async () => ({ data: confirms }) };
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
    expect(asked('shop-edit-order')[0].body).not.toHaveProperty('card_id');
    expect([cart.countProduct('tea'), went]).toEqual([0, ['shop']]);
  });
});
