import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { ApiService } from '../../core/server';
import { holdClock } from '../../../testing';
import { type OrderEngineOptions, startOrderEngine } from '../../../testing/start-order-engine';
import { PlaceSelectComponent } from './place-select-component';
import { ShopDeliveryAddressAddModalComponent } from './shop-delivery-address-add-modal-component';
import { capitalised, searchStreet } from './typed-address';

const ADD = 'shop-shipping-address-add';
const TVERSKAYA = { city: 'москва', street: 'ТВЕРСКАЯ ', house: '7' };

beforeEach(() => localStorage.clear());

async function fillIn(typed: Record<string, string>, replies?: OrderEngineOptions['replies']) {
  const { server, said, closed } = await startOrderEngine({ replies });
  const clock = holdClock('2025-12-26T12:00');
  const fixture = TestBed.createComponent(ShopDeliveryAddressAddModalComponent);
  fixture.detectChanges();
  const form = fixture.nativeElement as HTMLElement;
  const type = (name: string, value: string) =>
    Object.assign(form.querySelector(`[name=${name}]`)!, { value }).dispatchEvent(new Event('input'));
  for (const [name, value] of Object.entries(typed)) type(name, value);
  const tapAndWait = async (ms: number) => {
    form.querySelector<HTMLElement>('.button.main')!.click();
    await clock.pass(ms);
  };
  const sent = () => server.calls.filter(({ endpoint }) => endpoint === ADD).map(({ body }) => body);
  return { type, tapAndWait, clock, sent, said, closed, server };
}

it.each([
  [{}, 'Москва, Тверская 7'],
  [{ bld: '2', str: '1', apartment: ' 5 ' }, 'Москва, Тверская 7к2с1'],
])('sends %j once, a second after the last tap, also when the cities have failed', async (more, line) => {
  const { tapAndWait, clock, sent, said, closed } = await fillIn(
    { ...TVERSKAYA, ...more },
    { 'iiko-city-list': 500 },
  );
  await tapAndWait(300);
  await tapAndWait(999);
  expect(sent()).toEqual([]);
  await clock.pass(100);
  const untouched = { bld: '', str: '', apartment: '', porch: '', level: '', door_phone: '' };
  expect(sent()).toEqual([
    { city: 'Москва', street: 'Тверская', house: '7', ...untouched, ...more, address_for_geocode: line },
  ]);
  expect([said, closed]).toEqual([[], [true]]);
});

it.each(['Нижний Новгород', 'Ростов-на-Дону'])('writes %s with its capital letters', (city) => {
  const typed = { city: city.toLowerCase(), street: 'МАЛЫЙ ПРОСПЕКТ' };
  const written = capitalised(typed as Parameters<typeof capitalised>[0]);
  expect(written).toEqual({ city, street: 'Малый проспект' });
});

it.each(['city', 'street', 'house'])('asks for a missing %s and sends nothing', async (part) => {
  const { tapAndWait, sent, said } = await fillIn({ ...TVERSKAYA, [part]: '' });
  await tapAndWait(1100);
  expect([sent(), said]).toEqual([[], [expect.stringContaining('являются обязательными')]]);
});

it('waits for a slow save, and saves again only after its refusal', async () => {
  const answers = [{ success: false, error_description: 'Нет такого дома' }, {}];
  const slowly = () => new Promise<object>((resolve) => setTimeout(() => resolve(answers.shift()!), 2000));
  const { tapAndWait, sent, said, closed } = await fillIn(TVERSKAYA, { [ADD]: slowly });
  await tapAndWait(1500);
  await tapAndWait(2000);
  expect([sent().length, said, closed]).toMatchObject([1, [{ error_description: 'Нет такого дома' }], []]);
  await tapAndWait(1500);
  await tapAndWait(5000);
  expect([sent().length, closed]).toEqual([2, [true]]);
});

it.each([
  ['is not sent again when the server has it', true, '5', ['5']],
  ['is sent again when the server does not have it', false, '5', ['5', '5']],
  ['is sent as it has been edited since', true, '6', ['5', '6']],
])('an address whose answer was lost %s', async (_case, isTaken, flat, flats) => {
  const list: object[] = [{ id: 'home' }];
  const loseAnswer = ({ body }: { body: unknown }) => {
    if (isTaken) list.push({ ...(body as object), id: 'new' });
    return 500;
  };
  const replies = { [ADD]: loseAnswer, 'shop-shipping-address-list': () => ({ list: [...list] }) };
  const { type, tapAndWait, sent, said, closed, server } = await fillIn(
    { ...TVERSKAYA, apartment: '5' },
    replies,
  );
  await tapAndWait(1500);
  expect([said.length, closed]).toEqual([1, []]);
  server.replies[ADD] = {};
  type('apartment', flat);
  await tapAndWait(1500);
  expect(sent()).toMatchObject(flats.map((apartment) => ({ apartment })));
  expect(closed).toEqual([true]);
});

it('is saved while the list of addresses cannot be loaded, and again after a lost answer', async () => {
  const replies = { [ADD]: 500, 'shop-shipping-address-list': 500 };
  const { tapAndWait, sent, closed, server } = await fillIn(TVERSKAYA, replies);
  await tapAndWait(1500);
  server.replies[ADD] = {};
  await tapAndWait(1500);
  expect([sent().length, closed]).toEqual([2, [true]]);
});

it('opens the streets of the chosen city, however soon they come', async () => {
  const place = { id: '1', name: 'Арск' };
  await startOrderEngine({
    shop: { is_iiko_integration: true },
    replies: { 'iiko-city-list': { list: [place] } },
  });
  const fixture = TestBed.createComponent(ShopDeliveryAddressAddModalComponent);
  await fixture.whenStable();
  const selects = () => fixture.debugElement.queryAll(By.directive(PlaceSelectComponent));
  vi.spyOn(TestBed.inject(ApiService), 'iikoStreetList').mockResolvedValue({ success: true, list: [place] });
  selects()[0].componentInstance.chosen.emit(place);
  await fixture.whenStable();
  const [, streets] = selects().map(({ nativeElement }) => nativeElement.querySelector('[role=combobox]'));
  expect(streets.getAttribute('aria-expanded')).toBe('true');
});

it('finds streets by the start of any word', () => {
  const streets = [{ name: 'Проспект Мира' }, { name: 'Малый Проспект' }, { name: 'Апрельская' }, {}];
  expect(streets.map((street) => searchStreet('пР ', street))).toEqual([true, true, false, false]);
  expect(searchStreet('улица Ленина', { name: 'Ленина ул.' })).toBe(true);
});

it('asks again for cities and streets that have not come, when their fields are opened', async () => {
  const place = { id: '1', name: 'Арск' };
  const { server } = await startOrderEngine({
    shop: { is_iiko_integration: true },
    replies: { 'iiko-city-list': 500, 'iiko-street-list': 500 },
  });
  const fixture = TestBed.createComponent(ShopDeliveryAddressAddModalComponent);
  const selects = () => fixture.debugElement.queryAll(By.directive(PlaceSelectComponent));
  const placesOf = async (at: number, reply: string) => {
    await vi.waitFor(() => expect(selects()[at]?.componentInstance.loading()).toBe(false));
    server.replies[reply] = { list: [place] };
    selects()[at].componentInstance.opened.emit();
    await vi.waitFor(() => expect(selects()[at].componentInstance.places()).toEqual([place]));
  };
  fixture.autoDetectChanges();
  await placesOf(0, 'iiko-city-list');
  selects()[0].componentInstance.chosen.emit(place);
  await placesOf(1, 'iiko-street-list');
});
