import { OPEN_SHOP, product, startOrderEngine } from '../../../testing/start-order-engine';
import { AppSettingsStateService } from '../../core/store';
import { PresentService } from '.';

const MONO = 100;
const MULTI = 200;

beforeEach(() => localStorage.clear());

async function start(
  product_showcases_type = MONO,
  showcases = [{ id: 'menu', client_organization_brand_id: 'pizza' }],
) {
  const present = (id: string, external_id: string, realization_channel: number) => ({
    id,
    external_id,
    name: id,
    realization_channel,
    images_url: '[]',
    physical_sale_point_ids: '{12,15}',
  });
  const list = [present('mug', 'till-mug', 2), present('tea', 'till-tea', 0), present('tea', 'till-tea', 1)];
  const app = await startOrderEngine({
    shop: { ...OPEN_SHOP, showcases },
    replies: { 'gift-list': { list } },
  });
  await app.get(AppSettingsStateService).setData({ product_showcases_type });
  return { ...app, presents: app.get(PresentService) };
}

it('loads the presents of the current menu, those for orders first', async () => {
  const { presents } = await start();
  const [first] = await presents.loadAndPreparePresentList();
  expect(first).toMatchObject({ images_url: [''], physical_sale_point_ids: ['12', '15'] });
  expect(presents.localPresentList.map((present) => present.realization_channel)).toEqual([0, 1, 2]);
  expect([
    presents.getCountPresentInFullList('mug'),
    presents.getCountPresentInFullList('mug', true),
  ]).toEqual([1, 0]);
});

it.each([
  ['no showcase is set up', MONO],
  ['no brand is chosen', MULTI],
])('asks for none while %s', async (_case, type) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const { presents, server } = await start(type, []);
  expect(await presents.loadAndPreparePresentList()).toEqual([]);
  expect(server.calls.map(({ endpoint }) => endpoint)).not.toContain('gift-list');
});

it('matches one present to each whole unit in the cart, and takes it back with the unit', async () => {
  const { presents, cart } = await start();
  await presents.loadAndPreparePresentList();
  const tea = product('tea', { external_id: 'till-tea' });
  cart.add({ product: tea, count: 1.5, fromCart: true });
  expect([presents.presentsInCart.length, presents.localPresentList.length]).toEqual([1, 2]);
  cart.remove({ product: tea, count: 1, fromCartCount: { count: 1.5 } }); // half a unit of the row stays
  expect(presents.presentsInCart.length).toBe(1);
  cart.remove({ product: tea });
  cart.remove({ product: tea });
  expect([presents.presentsInCart.length, presents.localPresentList.length]).toEqual([0, 3]);

  cart.add({ product: tea, count: 2 });
  presents.filterCartProducts();
  expect([presents.presentsInCart.length, presents.fullPresentList.map(({ id }) => id)]).toEqual([
    2,
    ['mug'],
  ]);
});
