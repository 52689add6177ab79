import { TestBed } from '@angular/core/testing';
import { settle, startOrderEngine } from '../../../testing/start-order-engine';
import { OrgService } from '../../core/organisation';
import type { SalePointListRequest } from '../../core/server';
import { ApiRequestDelay } from '../../core/start';
import { PresentService } from '../../order/presents';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { YandexMapsService } from '../../ui/map';
import { SalePointListComponent } from './sale-point-list-component';
import { SalePointListStateService } from './sale-point-list-state-service';

beforeEach(() => {
  localStorage.clear();
  TestBed.configureTestingModule({ providers: [{ provide: ApiRequestDelay, useValue: 0 }] });
});

async function start() {
  const list = ({ body }: { body: unknown }) => ({
    sale_point_list: ((body as SalePointListRequest).physical_sale_point_ids ?? ['1', '2']).map((id) => ({
      id,
    })),
  });
  const { get, server } = await startOrderEngine({ replies: { 'sale-point-list': list } });
  vi.spyOn(get(YandexMapsService), 'updatePosition').mockResolvedValue();
  /** Opens the page, leaves it, and answers how many points it had. */
  const visit = async () => {
    const { componentInstance: page, debugElement } = TestBed.createComponent(SalePointListComponent);
    const state = debugElement.injector.get(SalePointListStateService);
    page.ionViewWillEnter();
    await vi.waitFor(() => expect(state.list).not.toEqual([]));
    page.ionViewWillLeave();
    await settle();
    return state.list.length;
  };
  const sent = (endpoint: string) =>
    server.calls.filter((call) => call.endpoint === endpoint).map(({ body }) => body);
  return { get, visit, sent };
}

it("shows a present's points for one visit, and keeps them apart from the whole list", async () => {
  const { get, visit, sent } = await start();
  const counts = [await visit()];
  get(PresentService).setSalePointsForPresent({
    id: 'cake',
    external_id: null,
    physical_sale_point_ids: ['2'],
  });
  counts.push(await visit(), await visit());
  expect([counts, sent('sale-point-list').length]).toEqual([[2, 1, 2], 2]);
});

it.each([
  [false, { city_id: '3', brand_id: '12' }],
  [true, { city_id: '3' }],
])('where all brands share the list (%s) asks for %j', async (isShared, request) => {
  const { get, visit, sent } = await start();
  vi.spyOn(get(OrgService), 'isQuilletOrQuilletFerrow', 'get').mockReturnValue(isShared);
  get(OrderSalePointStateService).setCityId('3');
  get(OrderSalePointStateService).setBrandId('12');
  await visit();
  expect(sent('sale-point-list')).toEqual([request]);
});
