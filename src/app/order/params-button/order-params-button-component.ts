import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { formatDate } from '../../core/dates';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import type { IntervalPeriod } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { OrderTypeLabel } from '../../core/platform';
import { LibraryFunctionService } from '../../core/product';
import { VariablesStateService } from '../../core/texts';
import { DeliveryAddressService } from '../addresses/delivery-address-service';
import { DeliveryAddressStateService } from '../addresses/delivery-address-state-service';
import { CartStateService } from '../params/cart-state-service';
import { CartStore } from '../params/cart-store';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderService } from '../set-up/order-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderSalePointStateService } from '../type-and-place/order-sale-point-state-service';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';

/** Sums up how, when and where the guest gets the order, and leads to the sheet that changes it. */
@Component({
  selector: 'order-params-button',
  template: `
    @if (isButtonShown()) {
      <!-- while the order is on its way, nothing about it can change -->
      <button type="button" class="order-line" [disabled]="cartState.loadingOrder" (click)="onClickHandler()">
        <i class="app-icon-clipboard" style="--size: 20px" aria-hidden="true"></i>
        <span class="cut"
          ><b>{{ summary()[0] }}</b> {{ summary()[1] }}</span
        >
        <i class="app-icon-chevron-right" style="--size: 20px" aria-hidden="true"></i>
      </button>
    }
  `,
  providers: [DeliveryAddressStateService],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderParamsButtonComponent {
  /** The guest is typing in the page's search: a tap only closes the keyboard. */
  readonly isSearchFocus = input(false);

  protected readonly cartState = inject(CartStateService);
  private readonly auth = inject(AuthService);
  private readonly cartStore = inject(CartStore);
  private readonly nav = inject(NavService);
  private readonly functions = inject(LibraryFunctionService);
  private readonly texts = inject(VariablesStateService);
  private readonly addressPrinter = inject(DeliveryAddressService);
  private readonly org = inject(OrgService);
  private readonly order = inject(OrderService);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly place = inject(OrderSalePointStateService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly time = inject(OrderDateTimeStateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly addressState = inject(DeliveryAddressStateService);
  private readonly addresses = toSignal(this.addressState.list$, { requireSync: true });

  protected readonly isButtonShown = computed(
    () => this.auth.isLogged() && !this.order.isInvalidOrderParams(),
  );

  /** The order type, which is written in bold, and the rest of the line. */
  protected readonly summary = computed(() => {
    const hasTime = !this.org.isDantry && !this.shop.hide_mobile_app_delivery_time;
    const rest = [hasTime && this.getTime(), this.getAddress()].filter(Boolean).join(', ');
    return [this.getOrderTypeTitle() + (rest && ','), rest];
  });

  constructor() {
    // The address may have been added a moment ago, on another screen.
    effect(() => {
      void [this.place.deliveryAddressId, this.orderType.type];
      if (this.auth.isLogged()) untracked(() => this.loadAddresses());
    });
  }

  protected async onClickHandler(): Promise<void> {
    if (this.isSearchFocus()) return;
    const properties = { orderType: this.orderType.type };
    await this.nav.openModal('OrderParamsModal', { cssClass: 'auto-height' }, properties);
    this.loadAddresses();
  }

  private getOrderTypeTitle(): string {
    const { type, currentType } = this.orderType;
    if (type?.isTakeAway && this.org.isDantry) return type.name;
    if (type?.isBooking) return this.texts.getVariable('order.type.booking');
    const label = type ? currentType || 'isDelivery' : 'noType';
    return this.texts.getVariable(OrderTypeLabel[label]);
  }

  private getTime(): string {
    const { intervalPeriod, isNearestTime, date } = this.time;
    if (intervalPeriod.start_period) {
      const isToday = !date || date.toDateString() === new Date().toDateString();
      const window = this.functions.getIntervalString(intervalPeriod as IntervalPeriod);
      return isToday ? window : `${formatDate(date, 'dd.MM')} ${window}`;
    }
    if (!date)
      return this.cartStore.isTimeMissing ? this.texts.getVariable('orderDeliveryTime.empty.label') : '';
    if (isNearestTime) return this.texts.getVariable('orderDeliveryTime.nearest.label');
    return formatDate(date, 'dd.MM в HH:mm');
  }

  private getAddress(): string {
    const { type } = this.orderType;
    const { deliveryAddressId, orderSalePoint } = this.place;
    if (type?.isOrderInShop) return '';
    const address = type?.isDelivery
      ? deliveryAddressId && this.addressPrinter.getAddressTitle(this.addresses(), deliveryAddressId)
      : type && orderSalePoint?.name;
    return address ?? this.texts.getVariable('global.addressNotFilled');
  }

  /** Only a delivery shows one. When the load fails, the guest has been told. */
  private loadAddresses(): void {
    if (!this.orderType.isDelivery) return;
    this.addressState.fetchDeliveryAddresses(false, this.destroyRef).catch(console.warn);
  }
}
