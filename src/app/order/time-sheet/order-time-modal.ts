import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { CartStore } from '../params/cart-store';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { OrderParamsAndPageService } from '../rows/order-params-and-page-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { OrderTimeComponent } from './order-time-component';

/** Changes the time of the order. Each choice is stored at once. The button reloads what depends on the time. */
@trackVisit('order-time-modal')
@Component({
  selector: 'app-order-time-modal',
  imports: [OrderTimeComponent, SheetComponent, VarTextPipe],
  template: `
    <app-sheet icon="app-icon-time2" [title]="titleKey() && (titleKey() | var_text)">
      <app-order-time
        [date]="time.date ?? now"
        [isNearestTime]="time.isNearestTime"
        [deliveryType]="shop.delivery_type || 'time'"
        [intervalPeriods]="time.correctIntervalPeriods"
        [intervalPeriod]="time.intervalPeriod"
        (changeEvent)="choices.changeOrderTime($event)"
      />
      <button footer type="button" class="button main" [disabled]="isDisabled()" (click)="onNextClick()">
        {{ 'modal.orderTime.continueOrder' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTimeModal {
  /** When true, the button works only if the order has its type, place and time. */
  readonly isSmall = input(false);

  private readonly sheet = injectSheet();
  private readonly cartStore = inject(CartStore);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly org = inject(OrgService);
  protected readonly choices = inject(OrderParamsAndPageService);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly time = inject(OrderDateTimeStateService);
  protected readonly now = new Date();

  protected readonly isDisabled = computed(() => this.isSmall() && this.cartStore.isImportantParamsEmpty);
  protected readonly titleKey = computed(() => {
    if (this.org.isDantry) return 'modal.orderTime.dateTakeAway';
    if (!this.orderType.type) return '';
    return this.orderType.isDelivery ? 'modal.orderTime.timeDelivery' : 'modal.orderTime.timeTakeAway';
  });

  constructor() {
    void this.cartStore.updateOrderTime();
  }

  protected async onNextClick(): Promise<void> {
    await this.sheet.close();
    this.time.changeOrderParamsEvent$.next();
  }
}
