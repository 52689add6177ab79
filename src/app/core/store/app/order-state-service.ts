import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import type { SalePoint } from '../../server/records';
import { StateFacade } from '../state-facade';
import { OrderActions, OrderState } from './order-state';

/** The table at which the guest orders in the restaurant. */
@Injectable({ providedIn: 'root' })
export class OrderStateService extends StateFacade<OrderState> {
  constructor() {
    super(OrderState);
  }

  setOrderState(state: OrderState): void {
    void this.dispatch(new OrderActions.LoadState(state));
  }

  setQrUrlDesk(url: string): void {
    void this.dispatch(new OrderActions.SetQrUrlDesk(url));
  }

  setDeskNumber(id: string): void {
    void this.dispatch(new OrderActions.SetDeskNumber(id));
  }

  setDeskTitle(title: string): void {
    void this.dispatch(new OrderActions.SetDeskTitle(title));
  }

  setShowCaseId(id: string): void {
    void this.dispatch(new OrderActions.SetShowCaseId(id));
  }

  setOrderId(id: string): void {
    void this.dispatch(new OrderActions.SetOrderId(id));
  }

  setIsAddOrderAllow(isAllowed: boolean): void {
    void this.dispatch(new OrderActions.SetIsAddOrderAllow(isAllowed));
  }

  setPhysicalSalePoint(salePoint: SalePoint | null): void {
    void this.dispatch(new OrderActions.SetPhysicalSalePoint(salePoint));
  }

  clearRegisteredDesk(): void {
    void this.dispatch(new OrderActions.ClearRegisteredDesk());
  }

  getOrderState$(): Observable<OrderState> {
    return this.select((state) => state);
  }

  getOrderState(): OrderState {
    return this.record();
  }

  /** Null while the guest sits at none. */
  get table(): OrderState | null {
    return this.getIsMobileOrderActive() ? this.record() : null;
  }

  /** A table is registered. */
  getIsMobileOrderActive(): boolean {
    return !!this.get('deskNumber');
  }

  getQrUrlDesk(): string {
    return this.get('deskQrUrl');
  }

  getShowCaseId(): string {
    return this.get('showCaseId');
  }

  getOrderId(): string {
    return this.get('orderId');
  }

  getPhysicalSalePoint(): SalePoint | null {
    return this.get('physicalSalePoint');
  }
}
