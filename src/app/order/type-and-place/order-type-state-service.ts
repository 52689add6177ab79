import { inject, Injectable } from '@angular/core';
import { OrgService } from '../../core/organisation';
import { OrderType, type OrderTypeTest } from '../../core/platform';
import type { SalePoint } from '../../core/server';
import { OrderTypeActions, OrderTypeState, StateFacade } from '../../core/store';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderSalePointStateService } from './order-sale-point-state-service';

const TESTS: readonly OrderTypeTest[] = ['isDelivery', 'isTakeAway', 'isPreorder', 'isOrderInShop'];

/** How the guest gets the order. */
@Injectable({ providedIn: 'root' })
export class OrderTypeStateService extends StateFacade<OrderTypeState> {
  private readonly org = inject(OrgService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly place = inject(OrderSalePointStateService);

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

  /**
   * The showcases for the order's type, where they decide it: for the brand dantry. As long as there is no type, those for
   * today.
   */
  get showCaseIds(): string[] {
    if (!this.org.isDantry) return [];
    const type = this.type?.isPreorder ? 'preorder' : 'takeaway';
    const groups = this.shop.delivery_payment_groups ?? [];
    return groups.flatMap(({ delivery_override }) => delivery_override?.[type]?.showcases ?? []);
  }

  /** A sale point that says that it does not take such orders leaves the order. */
  setType(type: OrderType): void {
    void this.dispatch(new OrderTypeActions.SetType(type));
    const { orderSalePoint } = this.place;
    if (type.needSalePoint && orderSalePoint?.order_types_payment && !this.isServedAt(orderSalePoint))
      this.place.clearOrderSalePoint();
  }

  /** Only where payment is set for each sale point, not every one takes all types of order. */
  isServedAt({ order_types_payment }: SalePoint, type = this.type): boolean {
    if (!this.shop.is_individual_delivery_payment) return true;
    return !!(
      (type?.isTakeAway && order_types_payment?.takeaway) ||
      (type?.isPreorder && order_types_payment?.preorder)
    );
  }

  clearType(): void {
    void this.dispatch(new OrderTypeActions.ClearType());
  }
}
