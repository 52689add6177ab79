import type { CalcedCart } from '../../core/server';

/** The server tells its verdict on a code only in words. */
const UNKNOWN_OR_ENDED = ['промокод не найден', 'истёк срок действия промокода'];
const USED = 'вы уже использовали этот промокод';

/** Whether the note under the field says all that this error says. */
export function errorPromoCode(message: string): boolean {
  return UNKNOWN_OR_ENDED.some((words) => message.toLowerCase().includes(words));
}

/** What a calculation made of the promo code; nothing where it does not tell, or got no answer. */
export function promoCodeResult(cart: CalcedCart): 'applied' | 'invalid' | 'termsNotMet' | null {
  if (!Object.keys(cart).length) return null;
  const isRefused = cart.errorMessages?.some(
    (text) => errorPromoCode(text) || text.toLowerCase().includes(USED),
  );
  if (cart.warningMessages?.length) return isRefused ? null : 'termsNotMet';
  return !isRefused && Number(cart.discountKorvala) ? 'applied' : 'invalid';
}
