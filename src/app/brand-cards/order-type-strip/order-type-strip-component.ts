import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { ORDER_IS_BACK } from '../../core/areas';
import { NavService } from '../../core/navigation';
import type { OrderType } from '../../core/platform';
import { CartStore } from '../../order/params';
import { OrderTypeStateService } from '../../order/type-and-place';

/** On ulvick's card, whose style sheet draws it: chooses how to get the order, then asks where and when. */
@Component({
  selector: 'order-type-strip',
  template: `
    @for (type of cart.correctOrderTypes; track type.code) {
      @let isActive = type.code === (tapped() ?? orderType.type)?.code;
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
  private readonly router = inject(Router);
  protected readonly cart = inject(CartStore);
  protected readonly orderType = inject(OrderTypeStateService);

  /** The choice until the saved order is back, which would undo it. */
  protected readonly tapped = signal<OrderType | null>(null);

  protected async changeOrderType(type: OrderType): Promise<void> {
    const isWaiting = !!this.tapped();
    this.tapped.set(type);
    if (isWaiting) return;
    const page = this.router.url;
    try {
      await this.orderIsBack();
      this.orderType.setType(this.tapped()!);
    } finally {
      this.tapped.set(null);
    }
    if (page !== this.router.url || this.router.currentNavigation()) return; // the guest has gone on
    await this.nav.openModal('OrderParamsModal', { cssClass: 'auto-height' }, { isSmall: true });
  }
}
