import { inject, Injectable } from '@angular/core';
import { LibraryFunctionService } from '../../core/product';
import { VariablesStateService } from '../../core/texts';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';

/** Says that nobody works at the time that the guest has chosen. */
@Injectable({ providedIn: 'root' })
export class RefusedTime {
  private readonly functions = inject(LibraryFunctionService);
  private readonly texts = inject(VariablesStateService);
  private readonly orderType = inject(OrderTypeStateService);

  tell(): Promise<void> {
    const takeAwayText = this.texts.getVariable('order.takeAwayNotWork.text');
    return this.functions.alertIfSalePointNotInPeriod('', takeAwayText, this.orderType.isDelivery);
  }
}
