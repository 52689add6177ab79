import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, map, skip } from 'rxjs';
import { OrderStateService } from '../../core/store';
import { NavigationStateService } from './navigation-state-service';

/**
 * Puts the waiter in place of the profile as long as the guest has a table: they may leave only after paying, and they
 * pay through the waiter.
 */
@Injectable({ providedIn: 'root' })
export class WaiterBottomMenuService {
  private readonly orderState = inject(OrderStateService);
  private readonly menus = inject(NavigationStateService);
  private isWatching = false;

  /** Call it when the menus are there. A menu that is loaded later is changed without this. */
  startWatching(): void {
    if (this.isWatching) return;
    this.isWatching = true;
    const isAtTable$ = this.orderState.getOrderState$().pipe(
      map(({ deskNumber }) => !!deskNumber),
      distinctUntilChanged(),
      skip(1),
    );
    isAtTable$.subscribe(() => this.menus.setBottomMenuItems());
  }
}
