import type { ShopSettingsStore } from '../../order/settings';

export type OrderFeedbackType = 'takeAway' | 'delivery';
export type FeedbackType = 'restaurant' | OrderFeedbackType;

type Shop = Pick<
  ShopSettingsStore,
  | 'is_individual_delivery_payment'
  | 'delivery_payment_groups'
  | 'is_take_away_enabled'
  | 'is_delivery_enabled'
>;

/** What a guest of this shop can rate, in the order of the tabs. */
export function feedbackTypesOf(shop: Shop): FeedbackType[] {
  const groups = shop.delivery_payment_groups ?? [];
  const offered = shop.is_individual_delivery_payment
    ? { delivery: groups.some((group) => group.delivery), takeAway: groups.some((group) => group.takeaway) }
    : { takeAway: shop.is_take_away_enabled, delivery: shop.is_delivery_enabled };
  return ['restaurant', ...(Object.keys(offered) as OrderFeedbackType[]).filter((type) => offered[type])];
}
