import { TestBed } from '@angular/core/testing';
import { OPEN_SHOP, settle, startOrderEngine } from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import type { SalePoint } from '../../core/server';
import { ApiRequestDelay } from '../../core/start';
import { CartStateService } from '../../order/params';
import type { ShopSettings } from '../../order/settings';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { YandexMapsService } from '../../ui/map';
import { OrderSalePointListModal } from './order-sale-point-list-modal';

const LIST = 'self-sale-point-list';
const point = (id: string, more: Partial<SalePoint> = {}) => ({ id, name: `Кафе ${id}`, ...more });

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [{ provide: ApiRequestDelay, useValue: 0 }] });
});

async function start(sale_point_list: object[], shop: ShopSettings = {}) {
  const engine = await startOrderEngine({
    shop: { ...OPEN_SHOP, ...shop },
    replies: { [LIST]: { sale_point_list } },
  });
  const { get, server } = engine;
  vi.spyOn(get(YandexMapsService), 'updatePosition').mockResolvedValue();
  const open = async (type = OrderType.TYPE_TAKE_AWAY) => {
    get(OrderTypeStateService).setType(new OrderType(type));
    const fixture = TestBed.createComponent(OrderSalePointListModal);
    fixture.autoDetectChanges();
    const sheet = fixture.nativeElement as HTMLElement;
    await vi.waitFor(() => expect(sheet.querySelector('input')).not.toBeNull());
    const names = [...sheet.querySelectorAll('b')].map(({ textContent }) => textContent);
    return { sheet, names, enter: () => fixture.componentInstance.ionViewDidEnter() };
  };
  const requests = () => server.calls.filter(({ endpoint }) => endpoint === LIST).map(({ body }) => body);
  return { ...engine, open, requests, place: get(OrderSalePointStateService) };
}

it('lists the points of the groups that serve the order type, also from the cache', async () => {
  const { open, requests } = await start([point('1'), point('2'), point('3')], {
    is_individual_delivery_payment: true,
    delivery_payment_groups: [
      { takeaway: true, sale_point_ids: ['3', '1'] },
      { takeaway: true, preorder: true, sale_point_ids: ['1'] },
      { delivery: true, sale_point_ids: ['2'] },
    ],
  });
  expect((await open()).names).toEqual(['Кафе 1', 'Кафе 3']);
  expect((await open(OrderType.TYPE_PREORDER)).names).toEqual(['Кафе 1']);
  expect((await open(OrderType.TYPE_BOOKING)).names).toHaveLength(3);
  expect((await open(OrderType.TYPE_DELIVERY)).names).toEqual(['Кафе 1', 'Кафе 3']); // it would become a take-away
  expect(requests()).toEqual([{}]);
});

it("asks for each city and brand, where a tapped showcase goes before the order's brand", async () => {
  const showcases = [{ id: 'cakes', client_organization_brand_id: '7' }, { id: 'nobody' }];
  const { open, requests, place, get } = await start([], { showcases });
  place.setCityId('3');
  place.setBrandId('12');
  for (const showCaseId of ['', 'cakes', 'nobody']) {
    get(CartStateService).setShowCaseIdFromBtn(showCaseId);
    await open();
  }
  expect(requests()).toEqual([
    { city_id: '3', brand_id: '12' },
    { city_id: '3', brand_id: '7' },
    { city_id: '3' },
  ]);
});

it.each([
  [[point('1')], '1', [true]],
  [[point('1'), point('2')], undefined, []],
])('on entering chooses a point only when it is the only one', async (points, chosen, answers) => {
  const { open, place, closed } = await start(points);
  await (await open()).enter();
  expect([place.orderSalePoint?.id, closed]).toEqual([chosen, answers]);
  expect(!!place.orderSalePoint?.working_time_today).toBe(!!chosen);
});

it('says when a café takes no such orders, stays open, and leaves the order the café that it had', async () => {
  const serving = point('1', { order_types_payment: { takeaway: true } });
  const { open, place, closed, said } = await start([serving, point('2', { order_types_payment: {} })], {
    is_individual_delivery_payment: true,
    delivery_payment_groups: [{ takeaway: true, sale_point_ids: ['1', '2'] }],
  });
  const { sheet } = await open();
  place.setOrderSalePoint(serving);
  sheet.querySelectorAll<HTMLElement>('.choose')[1].click();
  await settle();
  expect([place.orderSalePoint?.id, closed, said]).toEqual(['1', [], ['Это кафе не принимает такие заказы']]);
});

it.each([
  ['2', 2, []],
  ['9', undefined, ['Что-то пошло не так']],
])('chooses the point %s that a button of the brand names', async (id, chosen, alerts) => {
  const short_description = `<u class="choose-sale-point" sale-point-id="${id}">Рядом</u>`;
  const { open, place, said } = await start([point('1', { short_description }), { ...point('2'), id: 2 }]);
  (await open()).sheet.querySelector('u')!.click();
  await settle();
  expect([place.orderSalePoint?.id, said]).toEqual([chosen, alerts]);
});

it('asks again for a list that has not come, and says when it is empty', async () => {
  const { server } = await start([]);
  server.replies[LIST] = 500;
  const fixture = TestBed.createComponent(OrderSalePointListModal);
  fixture.autoDetectChanges();
  const sheet = fixture.nativeElement as HTMLElement;
  await vi.waitFor(() => expect(sheet.querySelector('app-error-page')).not.toBeNull());
  server.replies[LIST] = { sale_point_list: [] };
  sheet.querySelector<HTMLElement>('app-error-page button')!.click();
  await vi.waitFor(() => expect(sheet.textContent).toContain('Здесь пока нет заведений'));
});
