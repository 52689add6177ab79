import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ORDER_IS_BACK } from '../../core/areas';
import { NavService } from '../../core/navigation';
import type { OrderType } from '../../core/platform';
import { CartStore, OrderTypeStateService } from '../../order/params';

/** On ulvick's card, whose style sheet draws it: chooses how to get the order, then asks where and when. */
@Component({
  selector: 'order-type-strip',
  template: `
    @for (type of cart.correctOrderTypes; track type.code) {
      @let isActive = type.code === orderType.type?.code;
      <button
        type="button"
        [class.active]="isActive"
        [class.delivery]="type.isDelivery"
        [class.self]="type.isTakeAway"
        [attr.aria-pressed]="isActive"
        (click)="changeOrderType(type)"
      >
        {{ type.name }}
      </button>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTypeStripComponent {
  private readonly orderIsBack = inject(ORDER_IS_BACK);
  private readonly nav = inject(NavService);
  protected readonly cart = inject(CartStore);
  protected readonly orderType = inject(OrderTypeStateService);

  private isChanging = false;

  protected async changeOrderType(type: OrderType): Promise<void> {
    if (this.isChanging) return;
    this.isChanging = true;
    try {
      await this.orderIsBack(); // the saved order, coming back later, would undo the choice
      this.orderType.setType(type);
      await this.nav.openModal('OrderParamsModal', { cssClass: 'auto-height' }, { isSmall: true });
    } finally {
      this.isChanging = false;
    }
  }
}
