import type { CalcedCart } from '../../core/server';
import { promoCodeResult } from './promo-code-result';

it.each<[CalcedCart, string | null]>([
  [{ discountKorvala: 50 }, 'applied'],
  [{ discountKorvala: 50, errorMessages: ['Кафе закрыто'] }, 'applied'],
  [{ discountKorvala: 0 }, 'invalid'],
  [{ discountKorvala: 50, warningMessages: ['От 900 ₽'] }, 'termsNotMet'],
  [{}, null], // no answer is no verdict
])('the calculation %j makes a promo code %s', (cart, result) => {
  expect(promoCodeResult(cart)).toBe(result);
});
