import type { CalcedCart } from '../../core/server';

/** How the server names a code that it doesn't know, or that has ended. */
const UNKNOWN_OR_ENDED = ['промокод не найден', 'истёк срок действия промокода'];

/** Whether the note under the field says all that this error says. */
export function errorPromoCode(message: string): boolean {
  return UNKNOWN_OR_ENDED.some((words) => message.toLowerCase().includes(words));
}

/**
 * What a calculation made of the order's promo code; nothing where it got no answer. A dish that it has brought is proof
 * enough. Beside a discount only a warning that names the code is about it.
 */
export function promoCodeResult(cart: CalcedCart): 'applied' | 'invalid' | 'termsNotMet' | null {
  if (!Object.keys(cart).length) return null;
  const { items, warningMessages: warnings = [], discountKorvala } = cart;
  const isNamed = warnings.some((message) => message.toLowerCase().includes('промокод'));
  const hasDiscount = !!Number(discountKorvala) && !isNamed;
  if (hasDiscount || items?.some(({ product }) => product?.is_promotional)) return 'applied';
  return warnings.length ? 'termsNotMet' : 'invalid';
}
