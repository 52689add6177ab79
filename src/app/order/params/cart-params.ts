import type { OrderType } from '../../core/platform';
import type { SalePoint, WorkingTimeSchedule } from '../../core/server';

export const PaymentTypeCode = { CASH: '100', CARD_ONLINE: '200', CARD_COURIER: '300' } as const;

export type PaymentTypeCode = (typeof PaymentTypeCode)[keyof typeof PaymentTypeCode];

/** How many of each the guest wants with the order. */
export interface Cutlery {
  spoon: number;
  fork: number;
  knife: number;
  sticks: number;
}

export const NO_CUTLERY: Cutlery = { spoon: 0, fork: 0, knife: 0, sticks: 0 };

/** Every order parameter in one record. It is saved inside the cart, so that it outlives a restart. */
export interface CartParams {
  /** In the saved text only the fields `code` and `name`. */
  orderType: Pick<OrderType, 'code' | 'name'> | null;
  orderSalePoint: SalePoint | null;
  deliveryAddressId: string | null;
  deliverySalePointId: string | null;
  deliverySalePointOrderTime: WorkingTimeSchedule | null;
  name: string | null;
  surname: string | null;
  middleName: string | null;
  phone: string | null;
  comment: string;
  requiredComment: boolean;
  changeFrom: number | string | null;
  writeOffBonus: number;
  promocode: string;
  persons: number;
  cutlery: Cutlery;
  paymentType: PaymentTypeCode | '';
  acquiringCardId: string | null;
  brandId: string | null;
  cityId: string | null;
}
