import { OPEN_SHOP, type OrderEngineOptions, startOrderEngine } from '../../../testing/start-order-engine';
import type { SalePoint } from '../../core/server';
import { AppSettingsStateService } from '../../core/store';
import { OrderSalePointStateService } from '../../order/type-and-place';
import { MapsApiService, type YandexMap } from '../../ui/map';
import { DeliveryZonesService } from './delivery-zones-service';

const ring = (latitude: number) => [{ latitude, longitude: 49 }];
const point = (name: string, delivery_zone: SalePoint['delivery_zone'], more: Partial<SalePoint> = {}) => ({
  id: name,
  name,
  latitude: 55,
  longitude: 49,
  delivery_zone,
  ...more,
});

beforeEach(() => localStorage.clear());

/** The balloon and the opacity of each polygon. */
async function draw(replies: OrderEngineOptions['replies'], { isCommon = true, brandId = '' } = {}) {
  const { get, said } = await startOrderEngine({ shop: OPEN_SHOP, replies });
  const drawn: unknown[] = [];
  function Polygon(_rings: unknown, balloon: { balloonContentBody: string }, look: { opacity: number }) {
    drawn.push([balloon.balloonContentBody, look.opacity]);
  }
  vi.spyOn(get(MapsApiService), 'api', 'get').mockReturnValue({ Polygon } as never);
  vi.spyOn(get(AppSettingsStateService), 'isAddressAddWithMap', 'get').mockReturnValue(isCommon);
  get(OrderSalePointStateService).setBrandId(brandId);
  const zones = get(DeliveryZonesService);
  zones.addDeliveryZonesToMap(
    { geoObjects: { add: vi.fn() } } as unknown as YandexMap,
    await zones.loadSalePoints(),
  );
  return { drawn, said };
}

it('draws a zone that two points share once, leaves a bad one out, and escapes names', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const sale_point_list = [
    point('<i>A', [ring(55)]),
    point('same as text', JSON.stringify(JSON.stringify(ring(55)))),
    point('bad', '{broken'),
    point('nowhere', [ring(57)], { latitude: 0 }),
    point('other', [ring(56)]),
  ];
  expect((await draw({ 'sale-point-list': { sale_point_list } })).drawn).toEqual([
    ['<p>Зона доставки &lt;i&gt;A</p>', 0.5],
    ['<p>Зона доставки same as text</p>', 0],
    ['<p>Зона доставки other</p>', 0.5],
  ]);
});

const named = (name: string) => [
  point(name, [ring(55)], { delivery_zones: [{ name, coordinates: ring(55) }] }),
];

it.each([
  ['its own', { sale_point_list: named('<b>brand') }, [['&lt;b&gt;brand', 0.5]], 0],
  ['none when it has no points', { sale_point_list: [] }, [], 0],
  ["the city's after a refusal", { success: false }, [['city', 0.5]], 1],
])('of a brand draws %s', async (_case, reply, expected, alerts) => {
  const replies = { 'sale-point-list': { sale_point_list: named('city') }, 'self-sale-point-list': reply };
  const { drawn, said } = await draw(replies, { isCommon: false, brandId: '12' });
  expect([drawn, said.length]).toEqual([expected, alerts]);
});
