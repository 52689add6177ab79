import type { IntervalPeriod } from '../../order-records/interval-period';
import type { WorkingTimeSchedule } from '../../server/records';
import { action, assign, defineState } from '../define-state';

/** A day and time, or a day with its window, that the guest has chosen. */
export interface OrderTimeWish {
  date: Date;
  intervalPeriod: Partial<IntervalPeriod>;
}

export interface OrderDateTimeState {
  /** Null: as soon as possible. The other values follow from it, from the shop's hours and from the clock. */
  wish: OrderTimeWish | null;
  date: Date | null;
  time: Date | null;
  /** Empty while no interval is chosen. */
  intervalPeriod: Partial<IntervalPeriod>;
  isNearestTime: boolean;
  deliverySalePointOrderTime: WorkingTimeSchedule | null;
  minDate: Date | null;
  maxDate: Date | null;
  /** Two-digit texts joined by commas. */
  hoursOptions: string;
  minutesOptions: string;
  dateHasChanged: boolean;
  correctIntervalPeriods: IntervalPeriod[];
}

type State = OrderDateTimeState;

export const OrderDateTimeActions = {
  SetWish: action('[OrderDateTime] Set Wish', (wish: State['wish']) => ({ wish })),
  SetTime: action('[OrderDateTime] Set Time', (time: State['time']) => ({ time })),
  SetDate: action('[OrderDateTime] Set Date', (date: State['date']) => ({ date })),
  SetIsNearestTime: action('[OrderDateTime] Set isNearestTime', (isNearestTime: boolean) => ({
    isNearestTime,
  })),
  SetIntervalPeriod: action(
    '[OrderDateTime] Set IntervalPeriod',
    (intervalPeriod: State['intervalPeriod']) => ({ intervalPeriod }),
  ),
  SetMinDate: action('[OrderDateTime] Set MinDate', (minDate: State['minDate']) => ({ minDate })),
  SetMaxDate: action('[OrderDateTime] Set MaxDate', (maxDate: State['maxDate']) => ({ maxDate })),
  SetHoursOptions: action('[OrderDateTime] Set HoursOptions', (hoursOptions: string) => ({ hoursOptions })),
  SetMinutesOptions: action('[OrderDateTime] Set MinutesOptions', (minutesOptions: string) => ({
    minutesOptions,
  })),
  SetCorrectIntervalPeriods: action(
    '[OrderDateTime] Set CorrectIntervalPeriods',
    (correctIntervalPeriods: IntervalPeriod[]) => ({ correctIntervalPeriods }),
  ),
  SetDateHasChanged: action('[OrderDateTime] Set DateHasChanged', (dateHasChanged: boolean) => ({
    dateHasChanged,
  })),
  SetDeliverySalePointOrderTime: action(
    '[OrderDateTime] Set DeliverySalePointOrderTime',
    (deliverySalePointOrderTime: State['deliverySalePointOrderTime']) => ({ deliverySalePointOrderTime }),
  ),
};

export const OrderDateTimeState = defineState<OrderDateTimeState>(
  'OrderDateTimeState',
  {
    wish: null,
    date: null,
    time: null,
    intervalPeriod: {},
    isNearestTime: true,
    deliverySalePointOrderTime: null,
    minDate: null,
    maxDate: null,
    hoursOptions: '',
    minutesOptions: '',
    dateHasChanged: false,
    correctIntervalPeriods: [],
  },
  [assign(...Object.values(OrderDateTimeActions))],
);
