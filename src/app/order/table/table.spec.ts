import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { holdClock } from '../../../testing';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { ModalCtrlService } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import { OrderType } from '../../core/platform';
import { MobileStorageManager } from '../../core/storage';
import { OrderStateService } from '../../core/store';
import { ChooseAddressService } from '../addresses';
import { PopoverCtrlService } from '../popovers';
import { ShopSettingsStore } from '../settings';
import { RegisteredDeskButtonsComponent } from '../table-buttons';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { callWaiter } from '../waiter/call-waiter';
import { MobileOrderService } from './mobile-order-service';
import { RegisteredDeskLogoutService, watchTable } from './registered-desk-logout-service';

const seat = (table_id: string, order_time: unknown = OPEN_SALE_POINT.order_time) => ({
  table_id,
  table_title: `Столик ${table_id}`,
  physical_sale_point: { ...OPEN_SALE_POINT, order_time: JSON.stringify(order_time) },
});

async function start(replies: OrderEngineOptions['replies'] = {}, now = '2025-12-26T12:00') {
  const app = await startOrderEngine({
    shop: { ...OPEN_SHOP, is_in_institution_enabled: true },
    replies: { 'register-table': seat('7'), 'get-table-status': { found: true, open: true }, ...replies },
  });
  /** By the telling part of their names, with their inputs. */
  const popovers: unknown[] = [];
  const guest = { answer: undefined as unknown };
  vi.spyOn(app.get(PopoverCtrlService), 'createPopover').mockImplementation(async ({ name }, inputs = {}) => {
    popovers.push(name.replace(/^_|RegDeskPopoverTemplate|Component/g, ''), ...Object.values(inputs));
    return { data: guest.answer };
  });
  const sent = (name: string) =>
    app.server.calls.filter(({ endpoint }) => endpoint === name).map(({ body }) => body);
  const table = app.get(OrderStateService);
  return { ...app, clock: holdClock(now), tables: app.get(MobileOrderService), table, popovers, guest, sent };
}

describe('taking a table', () => {
  it('reads the code out of a scanned address, and takes any other text or a link as it is', async () => {
    const { tables } = await start();
    const address = 'https://cafe.test/t?a=1&qr-url-desk=t%2F7#menu';
    expect(tables.prepareUrl(address, false)).toBe('t/7');
    expect(tables.prepareUrl('cafe.test/?qr-url-desk=7', false)).toBe('7');
    expect(tables.prepareUrl(address, true)).toBe(address);
    for (const text of ['стол 7', 'https://cafe.test/7?qr-url-desk=', 'https://Cafe.test/?qr-url-desk=7'])
      expect(tables.prepareUrl(text, false)).toBe(text);
  });

  it('begins a new cart for the table, and keeps an order only while it is open there', async () => {
    const { tables, table, cart, get, server, went } = await start();
    cart.add({ product: product('tea') });
    await tables.registerDesk('qr-7');
    expect([
      cart.countProduct('tea'),
      get(ShopSettingsStore).orderTypes.map(({ code }) => code),
      went,
    ]).toEqual([0, [50], ['shop']]);

    table.setOrderId('o1');
    cart.add({ product: product('tea') });
    await tables.registerDesk('qr-7'); // that is how the guest comes back to the menu
    expect([table.getOrderId(), cart.countProduct('tea')]).toEqual(['o1', 1]);
    server.replies['register-table'] = seat('8');
    await tables.registerDesk('qr-8');
    expect(cart.countProduct('tea')).toBe(0);
    expect(table.getOrderState()).toMatchObject({ deskNumber: '8', deskQrUrl: 'qr-8', orderId: '' });

    table.setOrderId('o2');
    server.replies['get-table-status'] = { found: true, open: false };
    await tables.registerDesk('qr-8'); // weeks later
    expect(table.getOrderState()).toMatchObject({ deskNumber: '8', orderId: '' });
  });

  it('gives the order the brand of its menu, and closes the sheet that asks where the order goes', async () => {
    const { tables, get } = await start({ 'register-table': { ...seat('7'), showcase_id: 'rolls' } });
    const shop = get(ShopSettingsStore);
    shop.setData({ ...OPEN_SHOP, showcases: [{ id: 'rolls', client_organization_brand_id: 'sushi' }] });
    const closeModal = vi.fn();
    const open = vi.spyOn(get(ModalCtrlService), 'getOpenModals').mockReturnValue(['OrderParamsModal']);
    Object.assign(get(ModalCtrlService), { closeModal });
    await tables.registerDesk('qr-7');
    expect([get(OrderSalePointStateService).brandId, closeModal.mock.calls.length]).toEqual(['sushi', 1]);

    open.mockReturnValue(['AcceptNotificationsModalComponent']);
    await tables.registerDesk('qr-7');
    expect(closeModal).toHaveBeenCalledOnce();
  });

  it('is one for two scans on a poor line, and the last of two tables counts', async () => {
    let delays = [1000, 5000];
    const { tables, table, cart, clock } = await start({
      'register-table': ({ body }) =>
        new Promise((resolve) =>
          setTimeout(resolve, delays.shift(), seat((body as { code_qr: string }).code_qr)),
        ),
    });
    void tables.registerDesk('7');
    void tables.registerDesk('7', true);
    await clock.pass(1500);
    cart.add({ product: product('tea') });
    await clock.pass(10_000);
    expect([table.getOrderState().deskNumber, cart.countProduct('tea')]).toEqual(['7', 1]);

    delays = [9000, 2000];
    void tables.registerDesk('8');
    void tables.registerDesk('9');
    await clock.pass(10_000);
    expect(table.getOrderState()).toMatchObject({ deskNumber: '9', deskQrUrl: '9' });
  });

  it.each([
    [{ success: false, error_description: 'Занято' }, ['UnavailableDesk', 'Занято']],
    [{ table_id: '7', table_title: '' }, []],
  ])('leaves the cart alone after the reply %j', async (reply, shown) => {
    const { tables, table, cart, popovers } = await start({ 'register-table': reply });
    cart.add({ product: product('tea') });
    await tables.registerDesk('qr-7');
    expect([table.getIsMobileOrderActive(), cart.countProduct('tea'), popovers]).toEqual([false, 1, shown]);
  });
});

describe('the brand that takes no orders in its last hour', () => {
  const friday = (hours: string | string[], minutes: string | string[] = '00') => ({
    in_work: { fri: true },
    time_start_hours: { fri: Array.isArray(hours) ? ['08', '15'] : '07' },
    time_start_minutes: { fri: minutes },
    time_end_hours: { fri: hours },
    time_end_minutes: { fri: minutes },
  });
  async function startAt(time: string, schedule: unknown) {
    const app = await start({ 'register-table': seat('7', schedule) }, `2025-12-26T${time}`);
    vi.spyOn(app.get(OrgService), 'isTavrin', 'get').mockReturnValue(true);
    await app.tables.registerDesk('qr-7');
    return app;
  }

  it.each([
    ['105.5 minutes before closing', '20:14:30', friday('22'), [], 'shop', true],
    ['105 minutes before', '20:15', friday('22'), ['TimeWarning', '21:00'], 'shop', true],
    ['in the morning', '07:30', friday('09', '05'), ['TimeWarning', '08:05'], 'shop', true],
    ['60 minutes before', '21:00', friday('22'), ['TimeError'], 'main', false],
    ['before a break', '13:30', friday(['14', '22'], ['00', '00']), [], 'shop', true],
    ['in the evening of a bar that closes after midnight', '21:00', friday('02'), [], 'shop', true],
    ['there after midnight', '00:30', friday('02'), ['TimeWarning', '01:00'], 'shop', true],
    ['there when it has closed', '02:30', friday('02'), ['TimeError'], 'main', false],
    ['on a day without closing', '23:30', friday('--', '--'), [], 'shop', true],
    ['without a schedule', '12:00', null, [], 'shop', true],
  ])('seats a guest %s', async (_case, time, schedule, shown, page, isSeated) => {
    const { popovers, went, table } = await startAt(time, schedule);
    expect([popovers, went[0], table.getIsMobileOrderActive()]).toEqual([shown, page, isSeated]);
  });

  it('ends table and cart of a guest who comes too late to order, once for two taps', async () => {
    const { tables, table, cart, clock, popovers, sent } = await startAt('19:00', friday('22'));
    cart.add({ product: product('tea') });
    expect(await tables.isAllowToPay()).toBe(true);
    clock.setNow('2025-12-26T21:00');
    expect(await Promise.all([tables.isAllowToPay(), tables.isAllowToPay()])).toEqual([false, false]);
    expect([popovers, sent('close-table')]).toEqual([['TimeError'], [{ code_qr: 'qr-7' }]]);
    expect([table.getIsMobileOrderActive(), cart.countProduct('tea')]).toEqual([false, 0]);
  });
});

describe('the watch over a table', () => {
  it('asks every 7 s, also after a failure, and ends a closed table with its type and café, but not its cart', async () => {
    const statuses = [0, { found: true, open: true }, { found: true, open: false }];
    const { get, tables, table, cart, clock, sent, went } = await start({
      'get-table-status': () => statuses.shift()!,
    });
    vi.spyOn(console, 'warn').mockReturnValue();
    await tables.registerDesk('qr-7');
    await tables.registerDesk('qr-7');
    get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_IN_INSTITUTION));
    get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    cart.add({ product: product('tea') });
    await clock.pass(6999);
    expect(sent('get-table-status')).toEqual([]);
    await clock.pass(1000);
    table.setOrderId('o1');
    await clock.pass(60_000);
    expect(sent('get-table-status')).toEqual([undefined, { order_id: 'o1' }, { order_id: 'o1' }]);
    expect([table.getIsMobileOrderActive(), cart.countProduct('tea'), went.at(-1)]).toEqual([
      false,
      1,
      'main',
    ]);
    expect([get(OrderTypeStateService).type, get(OrderSalePointStateService).orderSalePoint]).toEqual([
      null,
      null,
    ]);
  });

  it('asks at once after a new start: the table may be that of yesterday', async () => {
    const { tables, table, clock } = await start({ 'get-table-status': { found: false } });
    await tables.registerDesk('qr-7');
    TestBed.runInInjectionContext(watchTable);
    await clock.pass(100);
    expect(table.getIsMobileOrderActive()).toBe(false);
  });

  it('ends no table out of sight, where the guest may order in another tab, but once they are back', async () => {
    const { tables, table, clock } = await start({ 'get-table-status': { found: false } });
    await tables.registerDesk('qr-7');
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    await clock.pass(20_000);
    expect(table.getIsMobileOrderActive()).toBe(true);
    hidden.mockReturnValue(false);
    document.dispatchEvent(new Event('visibilitychange'));
    await clock.pass(1100);
    expect(table.getIsMobileOrderActive()).toBe(false);
  });

  it('leaves no café of a closed table to a take-away that was ordered there', async () => {
    const { get, tables } = await start();
    await tables.registerDesk('qr-7');
    get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY));
    await get(ChooseAddressService).setSalePoint();
    expect(get(OrderSalePointStateService).orderSalePoint?.id).toBe('centre');
    get(RegisteredDeskLogoutService).forgetTable();
    expect(get(OrderSalePointStateService).orderSalePoint).toBeNull();
  });

  it('learns of the order that the guest has placed in another tab', async () => {
    const { get, tables, table, clock, sent } = await start();
    await get(MobileStorageManager).load();
    await tables.registerDesk('qr-7');
    await clock.pass(100);
    localStorage.setItem('OrderState', JSON.stringify({ ...table.getOrderState(), orderId: 'o1' }));
    await clock.pass(7000);
    expect([table.getOrderId(), sent('get-table-status')]).toEqual(['o1', [{ order_id: 'o1' }]]);
  });

  it('lets no late word about the old table end the new one, and stops after logging out', async () => {
    const late = () => new Promise<object>((resolve) => setTimeout(resolve, 2000, { found: false }));
    const { tables, table, server, clock, sent } = await start({ 'get-table-status': late });
    await tables.registerDesk('qr-7');
    await clock.pass(7500);
    server.replies['register-table'] = seat('8');
    await tables.registerDesk('qr-8');
    await clock.pass(3000);
    expect(table.getOrderState().deskNumber).toBe('8');

    table.clearRegisteredDesk();
    await clock.pass(60_000);
    expect(sent('get-table-status').length).toBe(1);
  });
});

it('a late answer to leaving takes nothing from a guest whose table the restaurant has closed meanwhile', async () => {
  const late = () => new Promise<object>((resolve) => setTimeout(resolve, 20_000, {}));
  const { tables, cart, guest, clock, went, popovers } = await start({
    'close-table': late,
    'get-table-status': { found: false },
  });
  await tables.registerDesk('qr-7');
  const buttons = TestBed.createComponent(RegisteredDeskButtonsComponent);
  buttons.componentRef.setInput('qrUrlDesk', 'qr-7');
  buttons.detectChanges();
  guest.answer = true;
  (buttons.nativeElement as HTMLElement).querySelector('button')!.click();
  await clock.pass(8000);
  cart.add({ product: product('tea') });
  await clock.pass(20_000);
  expect([went, cart.countProduct('tea'), popovers]).toEqual([['shop', 'main'], 1, ['ExitSubmit']]);
});

it('calls the waiter once a minute, for the bill only with an order, and again at once after a failure', async () => {
  const answers = [{ success: false }, {}, {}];
  const { table, guest, clock, sent, said, popovers } = await start({
    'call-waiter': () => answers.shift()!,
  });
  const call = (type?: number) => ((guest.answer = type), TestBed.runInInjectionContext(callWaiter));
  await call();
  await call(2);
  expect([sent('call-waiter'), said]).toEqual([[], [expect.stringContaining('необходимо оформить заказ')]]);

  await call(1);
  await call(1);
  await clock.pass(59_000);
  await call(1);
  expect(popovers.slice(-3)).toEqual(['CallWaiter', 'WaiterComing', 'WaiterComing']);
  await clock.pass(1000);
  table.setOrderId('o1');
  await call(3);
  expect(sent('call-waiter')).toEqual([{ type: 1 }, { type: 1 }, { type: 3 }]);
});
