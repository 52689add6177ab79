import { inject, Injectable } from '@angular/core';
import { OrgService } from '../../core/organisation';
import { OrderStateService } from '../../core/store';
import { NavigationStateService } from './navigation-state-service';

/**
 * Rellisk and weskel swap the profile for the waiter as soon as a table is taken or left; others at the next menu load.
 */
@Injectable({ providedIn: 'root' })
export class WaiterBottomMenuService {
  private readonly org = inject(OrgService);
  private readonly orderState = inject(OrderStateService);
  private readonly menus = inject(NavigationStateService);
  private isWatching = false;

  startWatching(): void {
    if (this.isWatching || !(this.org.isRellisk || this.org.isWeskel)) return;
    this.isWatching = true;
    this.orderState
      .getOrderState$()
      .subscribe(() => this.menus.setBottomMenuItems(this.menus.bottomMenuItems));
  }
}
