import { content } from '../brand/content';
import { dateText } from '../brand/dates';
import { allProducts } from '../brand/products';
import { buyer, pictures, Refusal, type Call, type Endpoints } from '../endpoint';
import { addPoints, balance, spendPoints, type Guest } from '../guests';
import type { Memory } from '../memory';
import { referralCode } from './login';

export const rewards: Endpoints = {
  'gift-list': (call: Call) => {
    const products = allProducts(pictures(call.origin));
    return {
      list: buyer(call).presents.flatMap(({ productId, channel, salePointIds = [], expiresAt }) => {
        const product = products.find(({ id }) => id === productId);
        if (!product) return [];
        return [
          {
            id: product.id,
            external_id: product.external_id,
            name: product.name,
            images_url: JSON.stringify(product.images_url),
            realization_channel: channel,
            physical_sale_point_ids: `{${salePointIds.join(',')}}`,
            expire_at: dateText(expiresAt),
          },
        ];
      }),
    };
  },
  'transaction-package-list': (call: Call) => ({
    list: buyer(call).points.map(({ sum, date, expiresAt }) => ({
      transactions_sum: String(sum),
      datetime_local: `${dateText(date)}+03`,
      expire_at: expiresAt ? `${dateText(expiresAt)}+03` : null,
    })),
  }),
  'activate-promocode': (call: Call<{ code: string }>) => {
    const guest = buyer(call);
    const code = call.body.code.trim().toUpperCase();
    const offer = content.loyalty.promoCodes.find((promo) => promo.code === code);
    if (!offer) throw new Refusal('Промокод не найден');
    if (offer.effect.type !== 'points') throw new Refusal('Этот промокод введите в корзине');
    if (guest.usedPromoCodes.includes(code)) throw new Refusal('Вы уже использовали этот промокод');
    guest.usedPromoCodes.push(code);
    addPoints(guest, call.memory.now(), offer.effect.points ?? 0, 'action');
  },
  'max-bonus-for-present': (call: Call<{ phone: string }>) => ({
    max_bonus: balance(buyer(call)),
    purchase_exists: !!findByPhone(call.memory, call.body.phone)?.purchases.length,
  }),
  'present-bonus': (call: Call<{ awarded_phone: string; bonus_amount: number }>) => {
    const guest = buyer(call);
    const friend = findByPhone(call.memory, call.body.awarded_phone);
    const sum = Number(call.body.bonus_amount);
    if (!friend) throw new Refusal('Этого номера пока нет в нашей программе');
    if (!(sum > 0) || sum > balance(guest)) throw new Refusal('Недостаточно бонусов');
    spendPoints(guest, call.memory.now(), sum);
    addPoints(friend, call.memory.now(), sum, 'present');
    return { bonus_write_off: sum };
  },
  'referral-info': ({ memory, body }: Call<{ phone: string }>) => ({
    is_found: !!findByPhone(memory, body.phone),
    is_waiting_for_install_app: false,
  }),
  'referral-invite': () => undefined,
  'referral-code-invite': (call: Call) => {
    const guest = buyer(call);
    return { referral_code: referralCode(guest), amount_referrals: guest.friends };
  },
};

function findByPhone({ guests }: Memory, phone: string): Guest | undefined {
  return guests.find(({ profile }) => profile.phone === phone.replace(/\D/g, ''));
}
