import { OrderType } from '../../core/platform';
import type { ApiService, Purchase } from '../../core/server';

export const ALL = { limit: 100_000 };

/** The buyer's delivery orders, or those that they took away. */
export async function loadOrders(api: ApiService, isDelivery: boolean): Promise<Purchase[]> {
  const code = isDelivery ? OrderType.TYPE_DELIVERY : OrderType.TYPE_TAKE_AWAY;
  const { list } = await api.purchaseList(ALL);
  return list.filter(({ order_type }) => order_type === code);
}
