/*
 * Turns the state of the order's time into one sentence, or into an empty text, for which the
 * template draws nothing. The shop's delivery type picks the wording, and for a shop that works by
 * time the stored date decides between "soon" and an exact day and hour.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { formatDate } from '../../core/dates';
import { VariablesStateService } from '../../core/texts';
import { CartStore } from '../params/cart-store';
import { OrderDateTimeStateService } from '../params/order-date-time-state-service';
import { ShopSettingsStore } from '../settings/shop-settings-store';
import { OrderTimeService } from '../times/order-time-service';
import { ORDER_ROW_TEXTS } from './order-row-texts';

/** For the brand dantry, whose buyers choose no time: says when the order can be fetched. */
@Component({
  selector: 'app-order-ready-note',
  template: `
    @if (text(); as text) {
      <p class="notice">{{ text }}</p>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
    .notice {
      margin-block: var(--s4) var(--s2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderReadyNoteComponent {
  private readonly names = inject(ORDER_ROW_TEXTS);
  private readonly texts = inject(VariablesStateService);
  private readonly cartStore = inject(CartStore);
  private readonly shop = inject(ShopSettingsStore);
  private readonly orderTime = inject(OrderTimeService);
  private readonly time = inject(OrderDateTimeStateService);

  protected readonly text = computed(() => {
    // Comes first, because a missing date further down is read as "ready soon", which would be a
    // false promise when no time can be had.
    if (this.cartStore.isTimeMissing) return '';
    const { date } = this.time;
    const text = (key: string) => this.texts.getVariable(key);
    if (this.shop.delivery_type === 'interval') return text(this.names.duringHours);
    if (this.shop.delivery_type !== 'time') return '';
    // No date means that no later time has been set, so it reads like one that is ready at once.
    if (!date || this.orderTime.isReadyAtOnce(date)) return text(this.names.readySoon);
    // An order made on 7 May at 23:00 for a café that opens at 08:00 gives "08.05.2025" and
    // "08:00".
    const [day, time] = [formatDate(date, 'dd.MM.yyyy'), formatDate(date, 'HH:mm')];
    return `${text('order.dateHeader.dateAndTime.takeaway')}: ${day} ${text(this.names.at)} ${time}`;
  });
}
