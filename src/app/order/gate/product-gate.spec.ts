import { TestBed } from '@angular/core/testing';
import { NavigationEnd, NavigationError, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { BRANDS } from '../../../deployment/brands';
import type { CartProductRecord } from '../../core/order-records';
import { NavService } from '../../core/navigation';
import { GlobalWindow, OrderType } from '../../core/platform';
import {
  OPEN_SALE_POINT,
  OPEN_SHOP,
  type OrderEngineOptions,
  product,
  settle,
  startOrderEngine,
} from '../../../testing/start-order-engine';
import { CartStore } from '../params';
import { OrderSalePointStateService, OrderTypeStateService } from '../type-and-place';
import { ProductGate } from './product-gate';
import { RecommendedProducts } from './recommended-products';

beforeEach(() => localStorage.clear());

async function start(options: OrderEngineOptions = {}) {
  const shop = { ...OPEN_SHOP, is_salepoint_autodetecting: true };
  const engine = await startOrderEngine({ shop, answer: false, ...options });
  engine.get(OrderTypeStateService).setType(new OrderType(OrderType.TYPE_TAKE_AWAY, 'Самовывоз'));
  engine.get(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
  return { ...engine, gate: engine.get(ProductGate) };
}

it.each<[string, Partial<CartProductRecord>, string]>([
  ['is off the menu', { active: false }, 'Товар недоступен'],
  ['is off the menu, with the reason', { is_active: false, error_message: 'Сезон прошёл' }, 'Сезон прошёл'],
  ['is not to be had today', { available_today: false }, 'Товар недоступен'],
])(
  'a product that %s stays out, and the guest reads why; a present goes in',
  async (_case, fields, reason) => {
    const { gate, cart, said } = await start();
    const item = { product: product('tea', fields) };
    expect([await gate.put(item), cart.countProduct('tea'), said]).toEqual([false, 0, [reason]]);
    expect([await gate.put(item, { isPresent: true }), cart.countProduct('tea')]).toEqual([true, 1]);
  },
);

it('asks for what the order lacks before anything goes in', async () => {
  const { gate, cart, get, ask, opened } = await start();
  const elsewhere = product('pie', { allowed_physical_sale_points: [{ id: 'far' }] });
  expect([await gate.put({ product: elsewhere }), ask.mock.calls.length]).toEqual([false, 1]);
  get(OrderTypeStateService).clearType();
  expect([await gate.put({ product: product('tea') }), opened]).toEqual([false, ['OrderParamsModal']]);
  expect(cart.getCart()?.products).toEqual({});
});

it('puts a recommended product in once, however many categories list it; not without a choice, nor when the menu has it not', async () => {
  const soup = { id: 'soup', required: true, items: [{ id: 'borsch', name: 'Борщ', price: 0 }] };
  const sauces = { id: 'sauces', minAmount: 2, maxAmount: 2, modifiers: [{ id: 'a' }, { id: 'b' }] };
  const wings = product('wings', { modifiers: { groups: [sauces] } });
  const category = { products: { lunch: product('lunch', { kit: { groups: [soup] } }), wings } };
  const { cart, get, said } = await start({
    replies: {
      'product-list-no-auth-hierarchical': { hot: category, favourites: category },
      'shop-calc-cart': { success: false },
    },
  });
  const recommended = get(RecommendedProducts);
  expect(await recommended.put('lunch', 'slider')).toMatchObject({ name: 'lunch' });
  expect(cart.getCart()?.products['lunch']).toMatchObject({
    count: 1,
    product: { where_added: 'recommend_slider', recommend_slider_id: 'slider' },
    kit: { groups: { soup: { id: 'borsch' } } },
  });
  expect([await recommended.put('wings'), cart.countProduct('wings')]).toEqual(['lacksChoice', 0]);
  expect([await recommended.put('gone'), said]).toEqual([undefined, ['Продукт не найден']]);
});

it('puts in with a product that nobody has opened what it cannot go without, and leaves the choice in the cart', async () => {
  const milk = { id: 'milk', minAmount: 1, maxAmount: 1, modifiers: [{ id: 'cow' }, { id: 'oat' }] };
  const latte = product('latte', {
    modifiers: { groups: [milk] },
    modifiers_info: { cow: { name: 'Коровье', price: 20 }, oat: { name: 'Овсяное', price: 60 } },
  });
  const { gate, cart } = await start({ replies: { 'shop-calc-cart': { success: false } } });
  await gate.put({ product: latte });
  const chosen = () => [cart.getModifiersForProductId('latte')?.groups, cart.getCart()?.sum];
  expect(chosen()).toEqual([{ milk: { cow: 1, oat: 0 } }, 120]);
  cart.handleUpdateMetrics({ product: latte, modifiers: { groups: { milk: { cow: 0, oat: 1 } } } });
  await gate.put({ product: latte });
  expect(chosen()).toEqual([{ milk: { cow: 0, oat: 1 } }, 320]);
  await gate.put({ product: product('tea') });
  expect(cart.getModifiersForProductId('tea')).toBeNull();
});

it('takes quick taps on a recommended product for one, whether the menu is on its way or there', async () => {
  const menu = { hot: { products: { tea: product('tea') } } };
  const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
  const { cart, get } = await start({
    replies: {
      'product-list-no-auth-hierarchical': () => pause(50).then(() => menu),
      'shop-calc-cart': { success: false },
    },
  });
  const tap = () => get(RecommendedProducts).put('tea', 'slider');
  const first = tap();
  await pause(20);
  await Promise.all([first, tap()]);
  await tap();
  expect(cart.countProduct('tea')).toBe(1);
  await pause(450);
  await tap();
  expect(cart.countProduct('tea')).toBe(2);
});

it('takes the only brand of the city without a question, and leaves the guest on his page', async () => {
  const { gate, get, cart } = await start({
    shop: { ...OPEN_SHOP, is_brands_enabled: true, brands: [{ id: 'pizza' }] },
  });
  const shopCategoryList = vi.fn();
  Object.assign(get(NavService), { shopCategoryList });
  await gate.put({ product: product('cake') });
  expect([cart.countProduct('cake'), get(OrderSalePointStateService).brandId]).toEqual([1, 'pizza']);
  expect(shopCategoryList).not.toHaveBeenCalled();
});

describe('with several brands and none chosen', () => {
  const shop = {
    ...OPEN_SHOP,
    is_brands_enabled: true,
    brands: [{ id: 'pizza' }, { id: 'sushi' }],
    showcases: [{ id: 'pizza-menu', client_organization_brand_id: 'pizza' }],
  };
  const menus: Record<string, object> = { 'pizza-menu': { tea: product('tea', { price: 90 }) } };

  const opened = (page: string) => new NavigationEnd(2, page, page);

  it.each<[string, string, NavigationEnd | NavigationError, number]>([
    ['goes into the cart once the guest has chosen one', 'pizza', opened('/shop/category-list'), 90],
    ['stays out when the guest turns back', '', opened('/main'), 0],
    ['stays out when the page of brands can’t open', '', new NavigationError(2, '/brands/list', null), 0],
  ])('a product %s', async (_case, brandId, end, price) => {
    const { gate, get, cart } = await start({
      shop,
      replies: {
        'shop-calc-cart': { success: false },
        'product-list-no-auth-hierarchical': ({ body }) => ({
          hot: { products: menus[(body as { product_showcase_id: string }).product_showcase_id] },
        }),
      },
    });
    const pages = new Subject<NavigationEnd | NavigationError>();
    vi.spyOn(get(Router), 'events', 'get').mockReturnValue(pages);
    Object.assign(get(NavService), { shopCategoryList: async () => false });
    const taps = [gate.put({ product: product('cake') }), get(RecommendedProducts).put('tea')];
    await settle();
    pages.next(new NavigationEnd(1, '/brands/list', '/brands/list'));
    await settle();
    expect(cart.getCart()?.products).toEqual({});

    get(CartStore).setBrandId(brandId);
    pages.next(end);
    await Promise.all(taps);
    expect([cart.countProduct('cake'), cart.getCart()?.products['tea']?.sum ?? 0]).toEqual([
      brandId ? 1 : 0,
      price,
    ]);
  });
});

describe('for dantry, where the showcase decides the order type', () => {
  const own = 'café';
  const shop = {
    ...OPEN_SHOP,
    delivery_payment_groups: [
      { delivery_override: { takeaway: { showcases: [own], type: 'time' as const } } },
    ],
  };
  const chooseCafé = ({ orderType }: Record<string, unknown>) => {
    TestBed.inject(OrderTypeStateService).setType(orderType as OrderType);
    TestBed.inject(OrderSalePointStateService).setOrderSalePoint(OPEN_SALE_POINT);
    return true;
  };

  it.each<[string, string | undefined, boolean, unknown[]]>([
    ['takes the type from the product', own, true, []],
    ['says where an order begins when it knows none', undefined, false, [expect.stringContaining('главной')]],
  ])('a product tapped before there is an order %s', async (_case, product_showcase_id, isIn, told) => {
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = BRANDS.dantry;
    TestBed.resetTestingModule();
    const { gate, get, said } = await start({ shop, sheets: { OrderParamsModal: chooseCafé } });
    get(OrderTypeStateService).clearType();
    get(OrderSalePointStateService).clearOrderSalePoint();
    expect([await gate.put({ product: product('tea', { product_showcase_id }) }), said]).toEqual([
      isIn,
      told,
    ]);
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = undefined;
  });
});
