import { Injectable } from '@angular/core';
import { OrderType, type OrderTypeTest } from '../../core/platform';
import { OrderTypeActions, OrderTypeState, StateFacade } from '../../core/store';

const TESTS: readonly OrderTypeTest[] = ['isDelivery', 'isTakeAway', 'isPreorder', 'isOrderInShop'];

/** How the guest gets the order. */
@Injectable({ providedIn: 'root' })
export class OrderTypeStateService extends StateFacade<OrderTypeState> {
  readonly type$ = this.get$('orderType');

  constructor() {
    super(OrderTypeState);
  }

  get type(): OrderType | null {
    return this.get('orderType');
  }

  get isDelivery(): boolean {
    return !!this.type?.isDelivery;
  }

  /** At a table of the restaurant. */
  get isInInstitution(): boolean {
    return !!this.type?.isOrderInShop;
  }

  get isAddressNeeded(): boolean {
    return !!this.type?.needAddress;
  }

  /**
   * The name of the test that is true for the type, which is the key in the tables of values and labels. Empty for a
   * booking.
   */
  get currentType(): OrderTypeTest | '' {
    return TESTS.find((test) => this.type?.[test]) ?? '';
  }

  setType(type: OrderType): void {
    void this.dispatch(new OrderTypeActions.SetType(type));
  }

  clearType(): void {
    void this.dispatch(new OrderTypeActions.ClearType());
  }
}
