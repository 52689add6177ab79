import { inject, Injectable } from '@angular/core';
import { BehaviorSubject, type Observable } from 'rxjs';
import type { MenuItem } from '../../core/server';
import { NavigationActions, NavigationState, OrderStateService, StateFacade } from '../../core/store';
import { swapBottomMenuItems } from './swap-bottom-menu-items';

/** The two menus of the organisation. */
@Injectable({ providedIn: 'root' })
export class NavigationStateService extends StateFacade<NavigationState> {
  private readonly orderState = inject(OrderStateService);

  private served: MenuItem[] = [];

  readonly leftMenuItems$ = this.get$('leftMenuItems');
  readonly bottomMenuItems$ = this.get$('bottomMenuItems');
  readonly showBottomMenu$: Observable<boolean> = this.select((menus) => menus.bottomMenuItems.length > 0);
  /** True from the first bottom menu on, also when a later one is empty. */
  readonly shouldShowBottomMenu$ = new BehaviorSubject(false);

  constructor() {
    super(NavigationState);
  }

  get leftMenuItems(): MenuItem[] {
    return this.get('leftMenuItems');
  }

  get bottomMenuItems(): MenuItem[] {
    return this.get('bottomMenuItems');
  }

  get showBottomMenu(): boolean {
    return this.bottomMenuItems.length > 0;
  }

  setLeftMenuItems(items: MenuItem[]): void {
    void this.dispatch(new NavigationActions.SetLeftMenuItems(items));
  }

  /** Without `items` those of the server are shown once more: the guest has taken a table, or left it. */
  setBottomMenuItems(items = this.served): void {
    this.served = items;
    if (items.length) this.shouldShowBottomMenu$.next(true);
    const isAtTable = this.orderState.getIsMobileOrderActive();
    void this.dispatch(new NavigationActions.SetBottomMenuItems(swapBottomMenuItems(items, isAtTable)));
  }
}
