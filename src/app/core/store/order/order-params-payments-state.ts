import { action, defineState, on } from '../define-state';

/** One entry: order type code to the payment type code last used with it. */
export type LastPaymentType = Record<string, string>;

export interface OrderParamsPaymentsState {
  /** At most one entry for each order type, the most recently set last. */
  paymentTypes: LastPaymentType[];
}

export const OrderParamsPaymentsActions = {
  SetNewPaymentType: action(
    '[OrderParamsPayments] Set New Payment Type',
    (newPaymentType: LastPaymentType) => ({ newPaymentType }),
  ),
};

export const OrderParamsPaymentsState = defineState<OrderParamsPaymentsState>(
  'OrderParamsPaymentsState',
  { paymentTypes: [] },
  [
    on(OrderParamsPaymentsActions.SetNewPaymentType, ({ paymentTypes }, { newPaymentType }) => {
      const [orderTypeCode] = Object.keys(newPaymentType);
      return { paymentTypes: [...paymentTypes.filter((entry) => !(orderTypeCode in entry)), newPaymentType] };
    }),
  ],
);
