import { inject, Injectable } from '@angular/core';
import { distinctUntilChanged, map, skip } from 'rxjs';
import { OrderStateService } from '../../core/store';
import { NavigationStateService } from './navigation-state-service';

/**
 * Swaps the profile for the waiter as soon as a table is taken, and back when it is left: a guest may only go after
 * paying, and pays through the waiter.
 */
@Injectable({ providedIn: 'root' })
export class WaiterBottomMenuService {
  private readonly orderState = inject(OrderStateService);
  private readonly menus = inject(NavigationStateService);
  private isWatching = false;

  /** To be called once the menus are there; a menu that loads is swapped by itself. */
  startWatching(): void {
    if (this.isWatching) return;
    this.isWatching = true;
    const isAtTable$ = this.orderState.getOrderState$().pipe(
      map(({ deskNumber }) => !!deskNumber),
      distinctUntilChanged(),
      skip(1),
    );
    isAtTable$.subscribe(() => this.menus.setBottomMenuItems(this.menus.bottomMenuItems));
  }
}
