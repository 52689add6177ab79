/*
 * Offers the order types as a radio group and hands the choice to the screen's set-up, which
 * stores the type and then its place. Several types give buttons, and a single one that is already
 * set gives plain text, as does the brand dantry whatever the number. As long as no type is set, a
 * tip asks for one, even where no button is drawn. The marked button follows the shared type
 * state, not the tap itself.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { OrgService } from '../../core/organisation';
import { OrderType } from '../../core/platform';
import { VarTextPipe } from '../../core/texts';
import { CartStore } from '../params/cart-store';
import { OrderTypeStateService } from '../type-and-place/order-type-state-service';
import { OrderScreenSetUp } from './order-screen-set-up';

/**
 * Keyed by the numeric code of the type. A type added to the shop needs an entry here to get a
 * name of its own.
 */
const ACTIONS: Readonly<Record<number, string>> = {
  [OrderType.TYPE_DELIVERY]: 'delivery',
  [OrderType.TYPE_TAKE_AWAY]: 'pickup',
  [OrderType.TYPE_PREORDER]: 'pre-order',
};

/** Asks how the guest gets the order. When there is only one way, it just says so. */
@Component({
  selector: 'app-order-type-row',
  imports: [VarTextPipe],
  template: `
    @if (org.isDantry || (orderTypes.length === 1 && orderType.type)) {
      <p class="only" [class.on]="!org.isDantry">{{ orderType.type?.name }}</p>
    } @else if (orderTypes.length > 1) {
      <div class="switch" role="radiogroup" aria-label="Тип заказа" [class.wrap]="orderTypes.length > 3">
        @for (type of orderTypes; track type.code) {
          <button
            type="button"
            role="radio"
            data-location="order-parameters"
            [attr.data-action]="getDataAction(type)"
            [attr.aria-checked]="type.code === orderType.type?.code"
            [class.on]="type.code === orderType.type?.code"
            (click)="choose(type)"
          >
            {{ type.name }}
          </button>
        }
      </div>
    }
    @if (!orderType.type) {
      <p class="tip second">{{ 'orderParamsModal.orderTypeTip' | var_text }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      margin-bottom: var(--s3);
    }
    .wrap {
      grid: auto-flow / 1fr 1fr;
      border-radius: var(--r3);
    }
    .only {
      display: grid;
      place-items: center;
      min-height: 52px;
      padding: var(--s1) var(--s4);
      border-radius: var(--pill);
      background: var(--soft);
      text-align: center;
    }
    .only.on {
      font-weight: var(--w-strong);
    }
    .tip {
      margin-top: var(--s3);
    }
    .tip:empty {
      display: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderTypeRowComponent {
  protected readonly org = inject(OrgService);
  protected readonly orderType = inject(OrderTypeStateService);
  private readonly alerts = inject(AlertService);
  /**
   * Shared with the other rows of the same screen, so they see through isChanging that a switch is
   * under way. It has to come from the providers of that screen.
   */
  private readonly screen = inject(OrderScreenSetUp);
  protected readonly orderTypes = inject(CartStore).correctOrderTypes;

  /**
   * The choice stays when the server can't be told yet. The guest reads why, and no order is placed before the server
   * knows.
   */
  protected async choose(type: OrderType): Promise<void> {
    // The type is set before the first wait inside, so the button is marked at once. A rejection
    // arrives later and must be caught here, as the template's click handler doesn't wait for the
    // promise. If the guest taps another type meanwhile, the earlier call ends without setting a
    // place.
    await this.screen.changeOrderType(type).catch((failure: unknown) => this.alerts.error(failure));
  }

  /** The `data-action` by which analytics and a brand's CSS know the choice. */
  protected getDataAction({ code }: OrderType): string {
    // A type without an entry, such as a booking, gets an empty attribute rather than none,
    // because only null or undefined would remove it.
    return ACTIONS[code] ?? '';
  }
}
