import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import type { IntervalPeriod } from '../../core/order-records';
import { OrgService } from '../../core/organisation';
import { OrderType } from '../../core/platform';
import { AppSettingsStateService, OrderStateService } from '../../core/store';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { DatexPipe } from '../../ui/dates';
import { SheetComponent } from '../../ui/sheet';
import { TapPauseDirective } from '../../ui/tap-pause';
import { toDate } from '../moments/moments';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { intervalLabel } from '../times/order-time-picker';
import { OrderTimeService } from '../times/order-time-service';
import { orderNumber, type PlacedOrder } from './placed-order';

/** Names of the order types in the keys of their texts. At a table of the restaurant there is nothing more to say. */
const NAMES: Readonly<Record<number, string>> = {
  [OrderType.TYPE_DELIVERY]: 'delivery',
  [OrderType.TYPE_TAKE_AWAY]: 'takeaway',
  [OrderType.TYPE_PREORDER]: 'preorder',
  [OrderType.TYPE_BOOKING]: 'booking',
};

/** Thanks for an order and shows its number, or says why it was not taken. */
@trackVisit('shop-order-result-modal')
@Component({
  selector: 'app-shop-order-result-modal',
  imports: [DatexPipe, SafeHtmlPipe, SheetComponent, TapPauseDirective, VarTextPipe],
  templateUrl: './shop-order-result-modal.html',
  styleUrl: './shop-order-result-modal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopOrderResultModal {
  readonly orderType = input<OrderType | null>();
  readonly result = input.required<PlacedOrder>();
  /** The title of the table at which the guest has ordered. */
  readonly table = input<string>();
  /** The day of an order for which the guest expects no thanks now, such as "25 декабря". */
  readonly earlierDay = input('');
  /** The guest has tapped the order button for the next order, which is not placed yet. */
  readonly isNextOpen = input(false);
  /** Whether the app leaves its page when the sheet goes. */
  readonly movesOn = input(true);

  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly org = inject(OrgService);
  private readonly orderTime = inject(OrderTimeService);
  private readonly shop = inject(ShopSettingsStore);
  protected readonly sheet = injectSheet();
  private readonly state = inject(OrderStateService).getOrderState();

  protected readonly orderId = computed(() => (this.result().error ? '' : orderNumber(this.result())));
  protected readonly isRegisteredDesk = computed(() => !!this.orderId() && this.table() !== undefined);
  private readonly name = computed(() => (this.orderId() && NAMES[this.orderType()?.code ?? 0]) || '');
  protected readonly text = computed(
    () => this.name() && this.texts.getVariable(`order.result.${this.name()}.text`),
  );

  /** When the order is due. Under the override the buyer has picked no time: take-away is mostly ready at once. */
  protected readonly date = computed(() => {
    const { shipping_date, interval_period } = this.result();
    const start = interval_period?.start_period;
    const day = shipping_date ?? start;
    if (this.isRegisteredDesk() || !day) return null;
    const { isDantry } = this.org;
    const isTakeAway = this.name() === 'takeaway';
    if (isDantry && isTakeAway && this.orderTime.isReadyAtOnce(toDate(day))) return null;
    const isDayOnly = isDantry && !(isTakeAway && this.shop.delivery_type === 'time');
    return {
      label: this.name() && `modal.orderResult.${this.name()}DateLabel`,
      day,
      format: isDayOnly || start ? 'dd.MM.yyyy' : 'dd.MM.yyyy HH:mm',
      interval: start && !isDayOnly ? intervalLabel(interval_period as IntervalPeriod) : '',
    };
  });

  constructor() {
    inject(DestroyRef).onDestroy(() => this.movesOn() && this.moveOn());
  }

  private moveOn(): void {
    const { isAddOrderAllow, orderId: openOrderId } = this.state;
    const mayAddMore = !!this.orderId() && isAddOrderAllow;
    const isShopNext = mayAddMore && (this.appSettings.mainPageTypeCatalog || openOrderId);
    void (isShopNext ? this.nav.shop() : this.nav.main());
  }
}
