import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { injectSheet } from '../../core/modals';
import type { OrderType } from '../../core/platform';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { CartStore } from '../params/cart-store';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';

/** How the guest gets the order, as a list. A tap chooses; a pull down leaves it as it is. */
@trackVisit('order-type-list-modal')
@Component({
  selector: 'app-order-type-list-modal',
  imports: [SheetComponent],
  template: `
    <app-sheet>
      @for (type of orderTypes; track type.code) {
        <button type="button" class="row option" (click)="choose(type)">{{ type.name }}</button>
      }
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTypeListModalComponent {
  /** The sheet takes this, but nothing here uses it. */
  readonly isFromOrder = input(false);

  private readonly sheet = injectSheet<'OrderTypeListModalComponent'>();
  private readonly orderType = inject(OrderTypeStateService);
  protected readonly orderTypes = inject(CartStore).correctOrderTypes;

  protected async choose(type: OrderType): Promise<void> {
    this.orderType.setType(type);
    await this.sheet.close(true);
  }
}
