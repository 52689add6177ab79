import type { CalcedCart } from '../../core/server';

/** How the server names a code that it doesn't know, or that has ended. */
const UNKNOWN_OR_ENDED = ['промокод не найден', 'истёк срок действия промокода'];

/** Whether the note under the field says all that this error says. */
export function errorPromoCode(message: string): boolean {
  return UNKNOWN_OR_ENDED.some((words) => message.toLowerCase().includes(words));
}

/** What a calculation made of the order's promo code; nothing where it got no answer. */
export function promoCodeResult(cart: CalcedCart): 'applied' | 'invalid' | 'termsNotMet' | null {
  if (!Object.keys(cart).length) return null;
  if (cart.warningMessages?.length) return 'termsNotMet';
  return Number(cart.discountKorvala) ? 'applied' : 'invalid';
}
