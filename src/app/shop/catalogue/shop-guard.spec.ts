/*
 * Runs `shopGuard` for category 'rolls' in a started engine and compares its answer, the brand at
 * each opening of the order sheet, and the brand left at the end. The title of a row also steers
 * it: "a link" leaves out the `menu` parameter, and "lost" makes the menu requests fail.
 */
import { EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { type ActivatedRouteSnapshot, convertToParamMap, type RouterStateSnapshot } from '@angular/router';
import { expect, it } from 'vitest';
import { OPEN_SALE_POINT, OPEN_SHOP, product, startOrderEngine } from '../../../testing/start-order-engine';
import { OrderType } from '../../core/platform';
import { OrderSalePointStateService, OrderTypeStateService } from '../../order/type-and-place';
import { shopGuard } from './shop-guard';

const brands = [{ id: 'pizza' }, { id: 'sushi' }, { id: 'tea' }];
/**
 * 'tea' is the one brand of Samara, so 'sushi' cannot be had there.
 */
const showcases = brands.map(({ id }) => ({
  id: `${id}-menu`,
  client_organization_brand_id: id,
  city_ids: id === 'tea' ? ['samara'] : ['kazan'],
}));

/**
 * 'rolls' is on the sushi menu alone, which is how a link without a menu finds its brand.
 */
const MENUS: Record<string, object> = {
  'pizza-menu': { hot: { id: 'pies' } },
  'sushi-menu': { cold: { id: 'rolls' } },
};

// With a pizza in the cart, "back" keeps that brand: the sheet still asks for 'pizza', and then
// the mismatch with 'sushi' leads to '/main'.
it.each([
  ['“back” brings its brand, and asks for a café of that', 'kazan', 'pizza', 0, true, ['sushi'], 'sushi'],
  ['“back” does not open beside a cart of another brand', 'kazan', 'pizza', 1, '/main', ['pizza'], 'pizza'],
  ['“back” does not open in a city without its brand', 'samara', null, 0, '/main', [], null],
  ['a link brings its brand', 'kazan', 'pizza', 0, true, ['sushi'], 'sushi'],
  ['a link asks about a cart of another brand', 'kazan', 'pizza', 1, true, ['sushi'], 'sushi'],
  ['a link does not lead when the menus are lost', 'kazan', 'pizza', 1, '/main', [], 'pizza'],
])('a category to which %s', async (way, city, brand, units, answer, asked, brandAfter) => {
  const askedFor: unknown[] = [];
  const { get, cart } = await startOrderEngine({
    shop: { ...OPEN_SHOP, is_brands_enabled: true, is_address_on_first_step: true, brands, showcases },
    answer: 'new',
    replies: {
      'product-list-no-auth-hierarchical': ({ body }) =>
        way.endsWith('lost')
          ? { success: false }
          : MENUS[(body as { product_showcase_id: string }).product_showcase_id],
    },
    sheets: {
      OrderParamsModal: () => {
        // Noted when the sheet opens, which shows that the brand was changed before the guest was
        // asked for a place.
        askedFor.push(place.brandId);
        get(OrderTypeStateService).setType(new OrderType(20, 'Самовывоз'));
        place.setOrderSalePoint(OPEN_SALE_POINT);
        return true;
      },
    },
  });
  const place = get(OrderSalePointStateService);
  place.setCityId(city);
  place.setBrandId(brand);
  if (units) cart.add({ product: product('pie') });
  const route = {
    paramMap: convertToParamMap({ categoryId: 'rolls' }),
    queryParamMap: convertToParamMap(way.startsWith('a link') ? {} : { menu: 'sushi-menu' }),
  } as ActivatedRouteSnapshot;
  // The guard calls `inject`, which works only inside an injection context and before its first
  // await.
  const result = await runInInjectionContext(get(EnvironmentInjector), () =>
    shopGuard(route, {} as RouterStateSnapshot),
  );

  // As a string, the redirect's UrlTree reads '/main' and can be compared like `true`.
  expect([String(result), askedFor, place.brandId]).toEqual([String(answer), asked, brandAfter]);
});
