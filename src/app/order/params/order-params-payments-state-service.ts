import { Injectable } from '@angular/core';
import type { OrderType } from '../../core/platform';
import {
  type LastPaymentType,
  OrderParamsPaymentsActions,
  OrderParamsPaymentsState,
  StateFacade,
} from '../../core/store';

/** The payment type last used with each order type. */
@Injectable({ providedIn: 'root' })
export class OrderParamsPaymentsStateService extends StateFacade<OrderParamsPaymentsState> {
  constructor() {
    super(OrderParamsPaymentsState);
  }

  get lastPaymentTypes(): LastPaymentType[] {
    return this.get('paymentTypes');
  }

  setNewPaymentType({ code }: OrderType, paymentType: string): void {
    void this.dispatch(new OrderParamsPaymentsActions.SetNewPaymentType({ [code]: paymentType }));
  }

  restore(saved: LastPaymentType[] = []): void {
    for (const entry of saved) void this.dispatch(new OrderParamsPaymentsActions.SetNewPaymentType(entry));
  }

  getLastUsedPaymentType(orderTypeCode?: number | null): string | null {
    const key = String(orderTypeCode);
    return this.lastPaymentTypes.find((entry) => key in entry)?.[key] ?? null;
  }
}
