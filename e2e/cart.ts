import type { Page } from '@playwright/test';
import { DEMO_PHONE } from '../platform/guests';
import type { OrderValues } from '../platform/memory';
import { DEMO_BRAND } from '../src/deployment/brands';
import { loggedInToken, openApp } from './buyer';

export const TAKE_AWAY: OrderValues = { type: 'takeaway', takeaway_physical_sale_point_id: 'pushkina' };
export const DELIVERY: OrderValues = { type: 'delivery', address_id: 'address-home' };

/** Opens the app for Арина with the cart that she has left in it: units by product id, and where the order goes. */
export async function openWithCart(
  page: Page,
  units: Record<string, number>,
  { at = '#/shop/cart', place = TAKE_AWAY } = {},
): Promise<void> {
  const token = await loggedInToken(page, DEMO_PHONE);
  const post = async (endpoint: string, data: object) =>
    (await page.request.post(`/api/${endpoint}`, { headers: { Authorization: token }, data })).json();
  await post('set-state', { items: place });
  // Names and prices come with the first calculation.
  const lines = Object.entries(units).map(([id, count]) => {
    const features = { '': { feature: { feature_id: '' }, count, sum: 0 } };
    return [id, { product: { id, name: id }, features, count, sum: 0 }] as const;
  });
  const cart = {
    products: Object.fromEntries(lines),
    count: lines.reduce((total, [, { count }]) => total + count, 0),
    sum: 0,
    params: NO_CHOICES,
  };
  await page.addInitScript(
    ([key, value]) => {
      // A frame would write over the app's cart; and a reload finds what the app has left.
      if (window !== top || window.name) return;
      window.name = 'cart';
      localStorage.setItem(key, value);
    },
    [`${DEMO_BRAND}_cart`, JSON.stringify(cart)],
  );
  await openApp(page, { at: `?t=${token}${at}` });
}

const NO_CHOICES = { comment: '', promocode: '', paymentType: '', writeOffBonus: 0, persons: 1 };
