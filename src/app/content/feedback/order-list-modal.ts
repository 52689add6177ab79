import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { ApiService, type Purchase } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { DatexPipe } from '../../ui/dates';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { SheetComponent } from '../../ui/sheet';
import { ALL, typeOf } from './feedback-types';

const STATUS_NAMES: Record<number, string> = { 1: 'inWork', 2: 'delivered' };

/** The buyer's delivery orders, or those that they took away. Closes with the one that is to be rated. */
@trackVisit('order-list-modal')
@Component({
  selector: 'app-order-list-modal',
  imports: [DatexPipe, EmptyNoteComponent, IonSpinner, SheetComponent, VarTextPipe],
  templateUrl: './order-list-modal.html',
  styles: `
    ion-spinner {
      display: block;
      margin: var(--s6) auto;
    }
    .card {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: var(--s2) var(--s4);
      width: 100%;
      margin-bottom: var(--s2);
      text-align: start;
    }
    .card > * > * {
      display: block;
    }
    .card > :nth-child(even) {
      text-align: end;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderListModal implements OnInit {
  readonly isDelivery = input(false);

  private readonly alerts = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly api = inject(ApiService);
  protected readonly sheet = injectSheet<'OrderListModal'>();

  protected readonly list = signal<Purchase[]>([]);
  protected readonly isLoading = signal(true);
  protected readonly shownLines = 3;

  ngOnInit(): void {
    void this.loadPurchaseList();
  }

  /** The key of its text. */
  protected getOrderItemStatus({ order_id, status = 0 }: Purchase): string {
    return `modal.orderList.itemStatus.${(order_id && STATUS_NAMES[status]) || 'orderCompleted'}`;
  }

  private async loadPurchaseList(): Promise<void> {
    try {
      const { list } = await this.api.purchaseList(ALL);
      const type = this.isDelivery() ? 'delivery' : 'takeAway';
      this.list.set(list.filter((purchase) => typeOf(purchase) === type));
    } catch (error) {
      if (!this.destroyRef.destroyed) void this.alerts.error(error);
    }
    this.isLoading.set(false);
  }
}
