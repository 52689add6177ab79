import type { CalcedCart } from '../../core/server';
import { promoCodeResult } from './promo-code-result';

const gift = { id: 'lemonade', name: 'Лимонад', price: 0 };

it.each<[CalcedCart, string | null]>([
  [{ discountKorvala: 50 }, 'applied'],
  [{ discountKorvala: 50, errorMessages: ['Кафе закрыто'] }, 'applied'],
  [{ discountKorvala: 0 }, 'invalid'],
  [{ discountKorvala: 50, warningMessages: ['Промокод действует от 900 ₽'] }, 'termsNotMet'],
  [{ discountKorvala: 50, warningMessages: ['Доставка займёт больше часа'] }, 'applied'],
  [{ discountKorvala: 0, warningMessages: ['От 900 ₽'] }, 'termsNotMet'],
  [
    { discountKorvala: 0, items: [{ product: { ...gift, is_promotional: true }, amount: 0, count: 1 }] },
    'applied',
  ],
  [{}, null], // no answer is no verdict
])('the calculation %j makes a promo code %s', (cart, result) => {
  expect(promoCodeResult(cart)).toBe(result);
});
