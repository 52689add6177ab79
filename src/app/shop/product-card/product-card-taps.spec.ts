import { describe, expect, it, vi } from 'vitest';
import {
  OPEN_SHOP,
  type OrderEngineOptions,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import type { ServerProduct } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { ProductGate } from '../../order/gate';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { ProductRowsService } from '../catalogue/product-rows-service';
import { ProductCardTaps } from './product-card-taps';

const TAKE_AWAY = new OrderType(20, 'Самовывоз');
const MENU = 'product-list-no-auth-hierarchical';
const kit = { groups: [{ id: 'soup', items: [] }] };

interface Case {
  product?: Partial<ServerProduct>;
  fromSlider?: boolean;
  hasNoCart?: boolean;
}

async function cardOf(
  { product, fromSlider = false, hasNoCart }: Case,
  options: Pick<OrderEngineOptions, 'replies' | 'sheets'> = {},
) {
  const shop = { ...OPEN_SHOP, is_salepoint_autodetecting: true, hide_mobile_app_cart: hasNoCart };
  const engine = await startOrderEngine({ shop, answer: false, ...options });
  engine.get(OrderTypeStateService).setType(TAKE_AWAY);
  engine.get(OrderSalePointStateService).setOrderSalePoint({ id: 'centre', name: 'На Баумана' });
  const products = { a: { id: 'a', name: 'a', price: 100, ...product } };
  const [row] = engine.get(ProductRowsService)[fromSlider ? 'forSlider' : 'forList'](products);
  return {
    ...engine,
    taps: engine.get(ProductCardTaps),
    card: { row, viewType: 'column', fromSlider } as const,
  };
}

it.each<[string, Case, number, string[]]>([
  ['adds the least quantity of a plain product', { product: { quantity_min: 3 } }, 3, []],
  ['opens a product with modifiers', { product: { modifiers: { single: [] } } }, 0, ['ShopProductViewModal']],
  ['opens a set', { product: { kit } }, 0, ['ShopProductViewComboModal']],
  ['opens a set of the slider', { product: { kit }, fromSlider: true }, 0, ['ShopProductViewModal']],
  ['refuses what is not to be had today', { product: { available_today: false } }, 0, []],
  [
    'refuses what is not on sale, also in the slider',
    { product: { active: false }, fromSlider: true },
    0,
    [],
  ],
  ['refuses what only another café has', { product: { allowed_physical_sale_points: [{ id: 'b' }] } }, 0, []],
  ['does nothing in a shop without a cart', { hasNoCart: true }, 0, []],
])('a tap on the price %s', async (_what, given, count, sheets) => {
  const { taps, card, cart, opened } = await cardOf(given);
  await taps.onProductPriceClick(card);

  expect({ count: cart.countProduct('a'), opened }).toEqual({ count, opened: sheets });
});

it.each<[string, Partial<ServerProduct>, object]>([
  ['a product', { modifiers: { single: [] } }, { productId: 'a', showCaseId: 'hall' }], // the sheet looks it up
  ['a set', { kit }, { product: { price: 250 } }],
])(
  'shows %s as the café sells it that the guest has chosen only after the tap',
  async (_what, given, shown) => {
    const products = { a: { id: 'a', price: 250 } };
    const { taps, card, get, openModal } = await cardOf(
      { product: given },
      {
        replies: { [MENU]: { 1: { products } } },
        sheets: { OrderParamsModal: () => (get(OrderTypeStateService).setType(TAKE_AWAY), true) },
      },
    );
    get(OrderStateService).setShowCaseId('hall'); // of the menu in sight
    get(OrderTypeStateService).clearType();
    await taps.openProductModal(card);

    expect(openModal.mock.lastCall?.[2]).toMatchObject(shown);
  },
);

describe('a set that is looked up in the menu of the café just chosen', () => {
  const sold = { id: 'a', price: 250 };
  const other = { viewType: 'column', fromSlider: false, row: { product: { id: 'b' } } } as const;

  it.each([
    ['opens once, however often it is tapped', sold, 'a', ['ShopProductViewComboModal'], 0],
    ['does not open over what was tapped since', sold, 'b', ['ShopProductViewModal'], 0],
    ['is told of when the café does not sell it', { id: 'c' }, 'a', [], 1],
  ])('%s', async (_case, product, tapped, sheets, toldCount) => {
    let answer = () => {};
    const menu = new Promise<object>((resolve) => {
      answer = () => resolve({ 1: { products: { [product.id]: product } } });
    });
    const { taps, card, get, opened, said, server } = await cardOf(
      { product: { kit } },
      {
        replies: { [MENU]: () => menu },
        sheets: { OrderParamsModal: () => (get(OrderTypeStateService).setType(TAKE_AWAY), true) },
      },
    );
    get(OrderTypeStateService).clearType();
    const first = taps.openProductModal(card);
    await vi.waitFor(() => expect(server.calls.map(({ endpoint }) => endpoint)).toContain(MENU));
    opened.length = 0;
    await taps.openProductModal(tapped === 'a' ? card : (other as never));
    answer();
    await first;

    expect({ opened, toldCount: said.length }).toEqual({ opened: sheets, toldCount });
  });
});

it('takes two taps for one while the guest sets the order up, and lets the cart wait for it', async () => {
  let choose = () => {};
  const isChosen = new Promise<void>((resolve) => (choose = resolve));
  const { taps, card, cart, get } = await cardOf(
    {},
    {
      sheets: {
        OrderParamsModal: async () => {
          await isChosen;
          get(OrderTypeStateService).setType(TAKE_AWAY);
          return true;
        },
      },
    },
  );
  get(OrderTypeStateService).clearType();
  void taps.onProductPriceClick(card);
  void taps.onProductPriceClick(card);
  const units = get(ProductGate)
    .settled()
    .then(() => cart.countProduct('a'));
  await settle();
  choose();
  expect(await units).toBe(1);
});

it.each([false, true])(
  'shows even a sold-out product in a shop without a cart (slider: %s)',
  async (fromSlider) => {
    const { taps, card, opened } = await cardOf({ product: { active: false }, fromSlider, hasNoCart: true });
    await taps.openProductModal(card);

    expect(opened).toEqual(['ShopProductViewModal']);
  },
);

it('lets the guest take out, but not add to, what has sold out while it was in the cart', async () => {
  const { taps, card, cart } = await cardOf({ product: { active: false } });
  cart.add({ product: card.row.product, count: 2 });
  taps.addOneItemToCart(card.row);
  taps.removeOneItemFromCart(card.row);

  expect(cart.countProduct('a')).toBe(1);
});
