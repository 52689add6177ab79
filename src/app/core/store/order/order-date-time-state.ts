import type { OrderTimeWish } from '../../order-records/order-time-wish';
import type { WorkingTimeSchedule } from '../../server/records';
import { action, assign, defineState } from '../define-state';

export interface OrderDateTimeState {
  /**
   * The time that the guest has chosen; null for "as soon as possible". `OrderTimeService` works out from it what can
   * be had now.
   */
  wish: OrderTimeWish | null;
  deliverySalePointOrderTime: WorkingTimeSchedule | null;
}

type State = OrderDateTimeState;

export const OrderDateTimeActions = {
  SetWish: action('[OrderDateTime] Set Wish', (wish: State['wish']) => ({ wish })),
  SetDeliverySalePointOrderTime: action(
    '[OrderDateTime] Set DeliverySalePointOrderTime',
    (deliverySalePointOrderTime: State['deliverySalePointOrderTime']) => ({ deliverySalePointOrderTime }),
  ),
};

export const OrderDateTimeState = defineState<OrderDateTimeState>(
  'OrderDateTimeState',
  { wish: null, deliverySalePointOrderTime: null },
  [assign(...Object.values(OrderDateTimeActions))],
);
