import { TestBed } from '@angular/core/testing';
import { product, startOrderEngine } from '../../../testing/start-order-engine';
import { AlertService } from '../../core/alerts';
import { OrderSalePointStateService } from '../type-and-place';
import { injectOrderBrand } from './index';

beforeEach(() => localStorage.clear());

it.each([
  ['is emptied for a new order', '7', 'new', [true, '12', 0, 1]],
  ['is kept to go on with', '7', 'continue', [true, '7', 1, 1]],
  ['stays as it is when the guest backs out', '7', '', [false, '7', 1, 1]],
  ['of the same brand needs no question', '12', '', [true, '12', 1, 0]],
  ['that names no brand needs none either', '', '', [true, '12', 1, 0]],
] as const)('a filled cart %s', async (_case, brandId, answer, expected) => {
  const { cart, get } = await startOrderEngine();
  const place = get(OrderSalePointStateService);
  place.setBrandId(brandId);
  cart.add({ product: product('latte') });
  const ask = vi.spyOn(get(AlertService), 'askUser').mockResolvedValue(answer);
  const isTaken = await TestBed.runInInjectionContext(injectOrderBrand).take('12');
  expect([isTaken, place.brandId, cart.countProduct('latte'), ask.mock.calls.length]).toEqual(expected);
});
