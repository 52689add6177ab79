/*
 * Lists the dishes of a bill with quantity and price, above a button that closes the sheet. It
 * loads nothing itself: whoever opens it has fetched the bill and passes it in as `order`, and the
 * rows are derived from that.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { injectSheet } from '../../core/modals';
import type { PrepaymentBill } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../../ui/sheet';

/** What has been ordered at the table so far. */
@Component({
  selector: 'app-prepayment-list-modal',
  imports: [SheetComponent, VarTextPipe],
  template: `
    <app-sheet icon="app-icon-precheck" [title]="'modal.prepaymentList.title' | var_text">
      <ul>
        @for (item of items(); track $index) {
          <li class="row option">
            <span class="mid">{{ item.name }}</span>
            <b
              >{{ item.quantity }}<span class="times">x</span>{{ item.price
              }}{{ 'global.currencySign' | var_text }}</b
            >
          </li>
        }
      </ul>
      <button footer type="button" class="button main" (click)="sheet.close()">
        {{ 'global.closeLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PrepaymentListModalComponent {
  readonly order = input.required<PrepaymentBill>();

  protected readonly sheet = injectSheet<'PrepaymentListModalComponent'>();
  /**
   * A bill may come without `items`. The empty list then leaves a sheet with only its title and
   * button, where the loop has nothing to draw.
   */
  protected readonly items = computed(() => this.order().items ?? []);
}
