import { OrderType } from '../../core/platform';
import { EcomDeliveryMethod, EcomPaymentMethod } from '../../shell/events';

const PAYMENTS: Readonly<Record<number, EcomPaymentMethod>> = {
  100: EcomPaymentMethod.Cash,
  200: EcomPaymentMethod.CardOnline,
  300: EcomPaymentMethod.CardCourier,
  400: EcomPaymentMethod.CardOnline,
  500: EcomPaymentMethod.CardOnline,
};

const DELIVERIES: Readonly<Record<number, EcomDeliveryMethod>> = {
  [OrderType.TYPE_DELIVERY]: EcomDeliveryMethod.Delivery,
  [OrderType.TYPE_TAKE_AWAY]: EcomDeliveryMethod.Pickup,
};

/** The words in which the marketing events service hears of an order. */
export const OrderEventTypeConverter = {
  convertPaymentType: (code: number) => PAYMENTS[code] ?? EcomPaymentMethod.Cash,
  convertDeliveryType: (code: number) => DELIVERIES[code] ?? EcomDeliveryMethod.Online,
};
