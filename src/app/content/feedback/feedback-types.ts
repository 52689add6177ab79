import { OrderType } from '../../core/platform';
import type { Purchase } from '../../core/server';
import type { ShopSettingsStore } from '../../order/settings';

export type OrderFeedbackType = 'takeAway' | 'delivery';
export type FeedbackType = 'restaurant' | OrderFeedbackType;

/** All purchases on one page. */
export const ALL = { limit: 100_000 };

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

/** As what a purchase is rated. An order at a table is none of these. */
export function typeOf({ order_type }: Purchase): FeedbackType | undefined {
  if (order_type === OrderType.TYPE_DELIVERY) return 'delivery';
  if (order_type === OrderType.TYPE_TAKE_AWAY) return 'takeAway';
  return (order_type ?? null) === null ? 'restaurant' : undefined;
}
