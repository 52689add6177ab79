/*
 * Shows where the order goes or is fetched, and lets the guest change it. The order type decides
 * which modal a tap opens: the address list for a delivery, the list of sale points otherwise. The
 * text is derived from the shared order state and this screen's address list, while a sale point
 * handed in by the parent takes the place of that text, or stands below it for a delivery.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  model,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavService } from '../../core/navigation';
import type { SalePoint } from '../../core/server';
import { DeliveryAddressStateService } from '../addresses/delivery-address-state-service';
import { CartStore } from '../params/cart-store';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { OrderParamsAndPageService } from './order-params-and-page-service';
import { OrderRowComponent } from './order-row-component';
import { OrderScreenSetUp } from './order-screen-set-up';

/** The delivery address or the sale point of the order. */
@Component({
  selector: 'app-order-place-row',
  imports: [OrderRowComponent],
  template: `
    @if (isShown()) {
      <app-order-row
        icon="app-icon-addresses"
        [label]="choices.getAddressHeader()"
        [isMissing]="isMissing()"
        (click)="changeAddress()"
      >
        @if (description() && (!currentPoint() || orderType.isDelivery)) {
          <span class="two">{{ description() }}</span>
        }
        @if (currentPoint(); as point) {
          <span class="two">{{ point.name }}</span>
        }
      </app-order-row>
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderPlaceRowComponent {
  /** This sale point is shown until the guest chooses another. */
  readonly currentPoint = model<SalePoint>();
  readonly isMissing = input(false);

  private readonly nav = inject(NavService);
  private readonly cartStore = inject(CartStore);
  private readonly shop = inject(ShopSettingsStore);
  private readonly screen = inject(OrderScreenSetUp);
  protected readonly orderType = inject(OrderTypeStateService);
  /**
   * With requireSync the list must emit as soon as it is subscribed to, or creating the row
   * throws. In return the signal never starts as undefined.
   */
  private readonly addresses = toSignal(inject(DeliveryAddressStateService).list$, { requireSync: true });
  protected readonly choices = inject(OrderParamsAndPageService);
  /** A shop may hide the row, but not before the order has its place. What the guest chooses here stays in sight. */
  protected readonly isShown = linkedSignal<boolean, boolean>({
    // While the type or place is changing, an empty address doesn't count. Otherwise a passing gap
    // would bring up a hidden row, and the computation below would then keep it.
    source: () =>
      !this.shop.hide_mobile_app_shippinng_address ||
      (this.cartStore.isAddressEmpty && !this.screen.isChanging),
    // Once true, it stays true for the life of the row. With the hiding flag set and no address,
    // the source gives true; after the guest picks one it gives false, but the earlier value keeps
    // the row.
    computation: (isNeeded, before) => isNeeded || !!before?.value,
  });
  protected readonly description = computed(() => this.choices.getAddressDescription(this.addresses()));

  protected async changeAddress(): Promise<void> {
    await (this.orderType.isDelivery ? this.changeDeliveryAddress() : this.changeOrderSalePoint());
  }

  private async changeDeliveryAddress(): Promise<void> {
    const properties = { selectMode: true, changeAddress: true };
    await this.nav.openModal('DeliveryAddressListModal', { cssClass: 'auto-height' }, properties);
    // Fetched again after the modal closes, so that the description can find the title of an
    // address added there. Not awaited: loadAddresses catches its own failures.
    void this.screen.loadAddresses();
  }

  private async changeOrderSalePoint(): Promise<void> {
    await this.nav.openModal('OrderSalePointListModal', { cssClass: 'large-height' });
    // If the parent gave "A" and the guest picked "B", the description now reads "B", so "A" is
    // dropped and the parent's two-way binding hears of it. Picking "A" changes nothing.
    if (this.description() !== this.currentPoint()?.name) this.currentPoint.set(undefined);
  }
}
