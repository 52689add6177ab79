import { inject } from '@angular/core';
import { AlertService, ToastControllerService } from '../../core/alerts';
import { ApiService } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { PopoverCtrlService } from '../popovers';
import { CallWaiterComponent, WaiterCall } from './call-waiter-component';
import { CallWaiterIntervalService } from './call-waiter-interval-service';
import { WaiterComingComponent } from './waiter-coming-component';

/** The server's action "call_waiter": a question, or the bill for the table's order. */
export async function callWaiter(): Promise<void> {
  const alerts = inject(AlertService);
  const api = inject(ApiService);
  const texts = inject(VariablesStateService);
  const toasts = inject(ToastControllerService);
  const orderState = inject(OrderStateService);
  const popovers = inject(PopoverCtrlService);
  const waiter = inject(CallWaiterIntervalService);

  if (waiter.isCalling) return;
  if (!waiter.getWaiterComingStatus()) {
    const { data: type } = await popovers.createPopover(CallWaiterComponent);
    if (typeof type !== 'number') return;
    if (type !== WaiterCall.QUESTION && !orderState.getOrderId()) {
      await alerts.alert('', texts.getVariable('shop.order.takeOrder.notRegisteredYetWarning'));
      return;
    }
    waiter.isCalling = true;
    try {
      const call = api.callWaiter({ type }).finally(() => (waiter.isCalling = false));
      await toasts.showWhile(call, 'Зовём официанта…');
    } catch (failure) {
      await alerts.error(failure);
      return;
    }
    waiter.setButtonAsPushed();
  }
  await popovers.createPopover(WaiterComingComponent);
}
