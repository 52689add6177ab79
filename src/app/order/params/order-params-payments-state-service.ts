import { Injectable } from '@angular/core';
import type { OrderType } from '../../core/platform';
import { OrderParamsPaymentsActions, OrderParamsPaymentsState, StateFacade } from '../../core/store';

/** The payment type last used with each order type, while the app runs. */
@Injectable({ providedIn: 'root' })
export class OrderParamsPaymentsStateService extends StateFacade<OrderParamsPaymentsState> {
  constructor() {
    super(OrderParamsPaymentsState);
  }

  setNewPaymentType({ code }: OrderType, paymentType: string): void {
    void this.dispatch(new OrderParamsPaymentsActions.SetNewPaymentType({ [code]: paymentType }));
  }

  getLastUsedPaymentType(orderTypeCode?: number | null): string | null {
    const key = String(orderTypeCode);
    return this.get('paymentTypes').find((entry) => key in entry)?.[key] ?? null;
  }
}
