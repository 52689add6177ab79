import { PaymentTypeCode } from '../../order/params';
import type { ShopSettings } from '../../order/settings';

type Shop = Pick<
  ShopSettings,
  'payment_types' | 'is_delivery_enabled' | 'is_individual_delivery_payment' | 'delivery_payment_groups'
>;

const ORDER_KINDS = ['delivery', 'takeaway', 'preorder', 'in_institution'] as const;

/** Cards are of use where one can pay online, addresses where something is delivered. */
export function offeredSections(shop: Shop, weighsGroups: boolean): { cards: boolean; addresses: boolean } {
  const groups = weighsGroups && shop.is_individual_delivery_payment ? shop.delivery_payment_groups : [];
  if (!groups?.length) {
    const cards = Object.hasOwn(shop.payment_types ?? {}, PaymentTypeCode.CARD_ONLINE);
    return { cards, addresses: !!shop.is_delivery_enabled };
  }
  return {
    cards: groups.some((group) =>
      ORDER_KINDS.some((kind) => group[kind] && group.condition?.[kind]?.card_online === true),
    ),
    addresses: groups.some(({ delivery }) => delivery === true),
  };
}
