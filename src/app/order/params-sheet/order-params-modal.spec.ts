import { TestBed } from '@angular/core/testing';
import { BRANDS } from '../../../deployment/brands';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { ModalCtrlService } from '../../core/modals';
import { GlobalWindow, OrderType } from '../../core/platform';
import { ChooseAddressService } from '../addresses';
import { OrderCommentStateService, OrderDateTimeStateService } from '../params';
import { OrderTelling } from '../telling';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { OrderParamsModal } from './order-params-modal';

const delivery = new OrderType(10, 'Доставка');
const takeAway = new OrderType(20, 'Самовывоз');
const HOME = { id: 'home', city: 'Казань', street: 'Баумана', house: '12' };
const WORK = { ...HOME, id: 'work' };

beforeEach(() => localStorage.clear());
afterEach(() => void (TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined));

async function start({ replies, ...options }: OrderEngineOptions = {}) {
  const addresses = { 'shop-shipping-address-list': { list: [HOME, WORK] } };
  const engine = await startOrderEngine({ ...options, replies: { ...addresses, ...replies } });
  const happened: string[] = [];
  engine.get(ModalCtrlService).closeSheetOf = async (_, result) =>
    void happened.push(`closed with ${result}`);
  engine.get(OrderDateTimeStateService).changeOrderParamsEvent$.subscribe(() => happened.push('told'));
  return { ...engine, happened, place: engine.get(OrderSalePointStateService) };
}

async function open(inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(OrderParamsModal);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  fixture.autoDetectChanges();
  const sheet: HTMLElement = fixture.nativeElement;
  // Both lists are held back for half a second, so that nothing flickers.
  const chosen = () => sheet.querySelector('[role=radio][aria-checked=true]');
  await vi.waitFor(() => expect(chosen()).toBeTruthy());
  await settle();
  const goOn = sheet.querySelector<HTMLButtonElement>('[data-action=continue]')!;
  const swipeAway = () => fixture.destroy();
  const rows = () =>
    [...sheet.querySelectorAll('app-sheet > ion-content > :not(h2, app-order-note:empty)')].map(
      ({ localName }) => localName,
    );
  const refusal = () => sheet.querySelector('.notice')?.textContent;
  return { goOn, refusal, rows, swipeAway };
}

it('takes the first order type although the saved cards cannot be loaded', async () => {
  const { get } = await start({ replies: { 'acquiring-client-buyer-card-list': 500 } });
  await open({ isSmall: true });
  expect(get(OrderTypeStateService).type?.code).toBe(10);
});

it('never makes an order of dantry a delivery', async () => {
  const { get } = await start();
  get(GlobalWindow).ORGANIZATION_ID = BRANDS.dantry;
  TestBed.createComponent(OrderParamsModal).autoDetectChanges();
  await vi.waitFor(() => expect(get(OrderTypeStateService).type?.code).toBe(20));
});

it.each<[string, typeof HOME | null, OrderType | undefined, string | null, OrderEngineOptions['replies']?]>([
  ['goes to the last chosen address', HOME, delivery, 'home'],
  ['keeps its address where none was chosen on this phone yet', null, delivery, 'work'],
  ['keeps it where the type is to be chosen', HOME, undefined, 'work'],
  ['keeps its address without a connection', HOME, delivery, 'work', { 'set-state': 500 }],
])('a delivery %s', async (_case, lastChosen, orderType, expected, replies) => {
  const { get, place } = await start({ replies });
  get(ChooseAddressService).setStoragePoint('lastDeliveryAddresses', lastChosen);
  place.setDeliveryAddressId('work');
  const { goOn } = await open({ orderType });
  expect([place.deliveryAddressId, goOn.disabled]).toEqual([expected, !expected]);
});

it.each([
  ['a delivery without an address', { orderType: delivery }, ['type', 'place', 'customer', 'comment']],
  ['take-away', { orderType: takeAway }, ['type', 'place', 'time', 'customer', 'payment', 'comment']],
  ['the small sheet', { orderType: takeAway, isSmall: true }, ['type', 'place', 'time']],
  [
    'a settled sale point',
    { orderType: takeAway, currentPoint: OPEN_SALE_POINT },
    ['type', 'place', 'customer', 'payment'],
  ],
])('of %s shows what can be chosen', async (_case, inputs, expected) => {
  const { get } = await start();
  await get(ChooseAddressService).setSalePoint(OPEN_SALE_POINT);
  const { rows } = await open(inputs);
  expect(rows().map((name) => name.replace(/^app-order-|-row$/g, ''))).toEqual(expected);
});

it('says that the last delivery of the day has gone, before the guest looks for another address', async () => {
  vi.setSystemTime(new Date('2025-12-26T11:00'));
  const last = { id: 1, start_period: '2025-12-26 10:00', end_period: '2025-12-26 12:00', is_active: true };
  const windows = { delivery_type: 'interval', interval_periods: JSON.stringify([last]) } as const;
  await start({ shop: { ...OPEN_SHOP, ...windows, delivery_add_days: 0 } });
  const { goOn, refusal } = await open({ orderType: delivery, isSmall: true });
  expect([refusal(), goOn.disabled]).toEqual(['Доставки на сегодня больше нет.', true]);
});

it('closes before the catalogue hears of it, and not without the number of the table', async () => {
  const shop = { ...OPEN_SHOP, is_preorder_enabled: true };
  const { get, happened, said } = await start({ shop });
  get(GlobalWindow).ORGANIZATION_ID = BRANDS.tavrin;
  await get(ChooseAddressService).setSalePoint(OPEN_SALE_POINT);
  const { goOn, swipeAway } = await open({ orderType: new OrderType(30, 'Предзаказ') });
  get(OrderCommentStateService).setComment('  ');
  goOn.click();
  await settle();
  expect([said, happened]).toEqual([['Укажите номер стола'], []]);
  expect(document.activeElement?.localName).toBe('textarea');

  get(OrderCommentStateService).setComment('7');
  goOn.click();
  await settle();
  swipeAway(); // the sheet goes only now
  expect(happened).toEqual(['closed with true', 'told']);
});

it.each([
  ['another café that was chosen in it', true, ['told']],
  ['nothing, where nothing has changed', false, []],
])('tells the catalogue of %s when it is swiped away', async (_case, changes, expected) => {
  const { get, place, happened } = await start();
  get(OrderTypeStateService).setType(takeAway);
  await get(ChooseAddressService).setSalePoint(OPEN_SALE_POINT);
  const { swipeAway } = await open({ orderType: takeAway });
  if (changes) place.setOrderSalePoint({ ...OPEN_SALE_POINT, id: 'park' });
  swipeAway();
  expect(happened).toEqual(expected);
});

it('keeps the last type that was tapped, also when the server has heard of none', async () => {
  const { get, server, said } = await start({ replies: { 'set-state': 0 } });
  await open({ orderType: takeAway });
  for (const action of ['delivery', 'pickup', 'delivery']) {
    document.querySelector<HTMLElement>(`[data-action=${action}]`)!.click();
  }
  await vi.waitFor(() => expect(said).not.toEqual([]));
  server.replies['set-state'] = {};
  await get(OrderTelling).settle();
  expect(get(OrderTypeStateService).type?.name).toBe('Доставка');
  expect(server.calls.at(-1)?.body).toMatchObject({ items: { type: 'delivery' } });
});
