import type { OrderType } from '../../platform/order-type';
import { action, assign, defineState, on } from '../define-state';

export interface OrderTypeState {
  orderType: OrderType | null;
}

export const OrderTypeActions = {
  SetType: action('[OrderType] Set Type', (orderType: OrderType) => ({ orderType })),
  ClearType: action('[OrderType] Clear Type'),
};

export const OrderTypeState = defineState<OrderTypeState>('OrderTypeState', { orderType: null }, [
  assign(OrderTypeActions.SetType),
  on(OrderTypeActions.ClearType, () => ({ orderType: null })),
]);
