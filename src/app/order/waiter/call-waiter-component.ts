import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { OrderStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { PopoverCtrlService } from '../popovers';
import { PopoverFrameComponent } from '../popovers/popover-frame-component';

/** What the waiter is called for, in the server's numbers. */
export const WaiterCall = { QUESTION: 1, CASH_BILL: 2, CARD_BILL: 3 } as const;

/** Closes with what the waiter is to be called for, or with nothing. */
@Component({
  selector: 'app-call-waiter',
  imports: [PopoverFrameComponent, VarTextPipe],
  template: `
    <app-popover-frame icon="app-icon-bell" [buttons]="[{ label: 'global.closeLabel', look: 'dark' }]">
      <h2>{{ 'waiter.call.question.title' | var_text }}</h2>
      <button type="button" class="button main" (click)="popovers.closePopover(question)">
        {{ 'waiter.call.question.buttonLabel' | var_text }}
      </button>
      <h2 class="bill">{{ 'waiter.call.bill.title' | var_text }}</h2>
      @for (bill of bills; track bill.call) {
        <button
          type="button"
          class="button"
          [class]="isRegisteredOrder ? 'main color-btn' : 'second'"
          (click)="popovers.closePopover(bill.call)"
        >
          <i [class]="bill.icon" style="--size: 22px" aria-hidden="true"></i>
          {{ bill.label | var_text }}
        </button>
      }
    </app-popover-frame>
  `,
  styles: `
    h2 {
      margin-bottom: var(--s1);
    }
    .bill {
      margin-top: var(--s4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CallWaiterComponent {
  protected readonly popovers = inject(PopoverCtrlService);
  protected readonly isRegisteredOrder = !!inject(OrderStateService).getOrderId();
  protected readonly question = WaiterCall.QUESTION;
  protected readonly bills = [
    { call: WaiterCall.CARD_BILL, icon: 'app-icon-card', label: 'waiter.call.bill.cardLabel' },
    { call: WaiterCall.CASH_BILL, icon: 'app-icon-funds', label: 'waiter.call.bill.cashLabel' },
  ];
}
