import { TestBed } from '@angular/core/testing';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { REFUSED } from '../../core/modals';
import { ApiRequestDelay } from '../../core/start';
import { CartStore } from '../../order/params';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { AddressFormService } from '../address-form';
import { DeliveryAddressListModal } from './delivery-address-list-modal';

const LIST = 'shop-shipping-address-list';
const NEAREST = 'get-nearest-sale-point';

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [{ provide: ApiRequestDelay, useValue: 0 }] });
});

async function open({ replies, sheets }: OrderEngineOptions, selectMode = true) {
  const list = [{ id: 'home' }, { id: 'work' }];
  const shop = { ...OPEN_SHOP, is_salepoint_autodetecting: true };
  const { get, server, closed } = await startOrderEngine({
    shop,
    sheets,
    replies: { [LIST]: { list }, ...replies },
  });
  const fixture = TestBed.createComponent(DeliveryAddressListModal);
  fixture.componentRef.setInput('selectMode', selectMode);
  fixture.autoDetectChanges();
  const find = (selector: string) => [
    ...(fixture.nativeElement as HTMLElement).querySelectorAll<HTMLElement>(selector),
  ];
  await vi.waitFor(() => expect(find('[role=radio]')).toHaveLength(2));
  const asked = (endpoint: string) => server.calls.filter((call) => call.endpoint === endpoint).length;
  return { place: get(OrderSalePointStateService), find, asked, closed, get, server };
}

it.each([
  ['takes an address that is served', {}, null, 'home', [true]],
  ['stays open and unmarked after a refusal', { success: false }, null, null, []],
  ['closes after a refusal when the order has another address', { success: false }, 'work', 'work', [true]],
])('%s', async (_case, reply, before, after, answers) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const { place, find, asked, closed } = await open({ replies: { [NEAREST]: reply } });
  place.setDeliveryAddressId(before);
  for (let tap = 0; tap < 5; tap++) find('[role=radio]')[0].click();
  await settle();
  expect([place.deliveryAddressId, closed, asked(NEAREST)]).toEqual([after, answers, 1]);
  expect(find('[role=radio]').map((row) => row.getAttribute('aria-checked') === 'true')).toEqual([
    after === 'home',
    after === 'work',
  ]);
});

it.each([
  ['nobody delivers', { result: null }],
  ['the server refuses', { success: false }],
])("keeps the sale point of the order's address when %s to another one", async (_case, reply) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const { place, find, get } = await open({ replies: { [NEAREST]: reply } });
  vi.spyOn(get(CartStore), 'isDeliveryActualSalePoint').mockReturnValue(false);
  place.setDeliveryAddressId('work');
  place.setDeliverySalePointId('baumana');
  find('[role=radio]')[0].click();
  await settle();
  expect([place.deliveryAddressId, place.deliverySalePointId]).toEqual(['work', 'baumana']);
});

it.each([
  ['stays for the new one', true, []],
  ['then closes, as nothing new was saved', undefined, [true]],
])(
  'a choice that is answered under the open form: the list waits, and %s',
  async (_case, answer, answers) => {
    let serve!: (reply: object) => void;
    let leaveForm!: (answer?: true) => void;
    const { find, closed } = await open({
      replies: { [NEAREST]: () => new Promise<object>((resolve) => (serve = resolve)) },
      sheets: { ShopDeliveryAddressAddModalComponent: () => new Promise((resolve) => (leaveForm = resolve)) },
    });
    find('[role=radio]')[0].click();
    await settle();
    find('.button.main')[0].click();
    await settle();
    serve({ result: OPEN_SALE_POINT });
    await settle();
    expect(closed).toEqual([]);
    leaveForm(answer as true | undefined);
    await settle();
    expect(closed).toEqual(answers);
  },
);

it('only shows the addresses when none is to be chosen', async () => {
  const { find, asked, closed } = await open({}, false);
  find('[role=radio]')[0].click();
  await settle();
  expect([find('[aria-checked=true]'), asked(NEAREST), closed]).toEqual([[], 0, []]);
});

it.each([
  ['saved', true, false, 2],
  ['swiped away', undefined, false, 1],
  ['swiped away while it saved', undefined, true, 2],
  ['open already', REFUSED, false, 1],
])('asks for the list again only after a save: the form was %s', async (_case, answer, isSaved, requests) => {
  const swipe = () => {
    TestBed.inject(AddressFormService).isSaved = Promise.resolve(isSaved);
    return answer;
  };
  const { find, asked } = await open({ sheets: { ShopDeliveryAddressAddModalComponent: swipe } });
  find('.button.main')[0].click();
  await settle();
  expect(asked(LIST)).toBe(requests);
});

it('keeps a new address although an earlier request for the list is answered after it', async () => {
  let answerLate!: (reply: object) => void;
  const { find, server } = await open({ sheets: { ShopDeliveryAddressAddModalComponent: () => true } });
  const addAnother = async (reply: object | Promise<object>) => {
    server.replies[LIST] = () => reply;
    find('.button.main')[0].click();
    await settle();
  };
  await addAnother(new Promise<object>((resolve) => (answerLate = resolve)));
  await addAnother({ list: [{ id: 'home' }, { id: 'work' }, { id: 'new' }] });
  answerLate({ list: [{ id: 'home' }, { id: 'work' }] });
  await settle();
  expect(find('[role=radio]')).toHaveLength(3);
});
