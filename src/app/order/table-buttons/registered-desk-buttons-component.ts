/*
 * Draws the header buttons of a seated guest and runs what they start, one action at a time. Both
 * taps go through `oneAtATime`, whose flag also dims the host. One action fetches the bill and
 * opens it as a sheet. The other leaves the table, with a question first if no order is open, and
 * both of its ways meet in `leave`. That method answers null or a refusal, and its callers choose
 * how the guest is told.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { type ApiReply, ApiService } from '../../core/server';
import { OrderStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { CartStore } from '../params';
import {
  PopoverCtrlService,
  RegDeskPopoverTemplateExitImpossibleComponent,
  RegDeskPopoverTemplateExitSubmitComponent,
  RegDeskPopoverTemplatePreorderComponent,
  RegDeskPopoverTemplateUnavailableDeskComponent,
} from '../popovers';
import { RegisteredDeskLogoutService } from '../table';

/** The server has no error code for a table that is not paid yet. Only these words tell. */
const NOT_PAID_YET = 'невозможно закрыть стол';

/** In the header of the shop's pages, for a guest at a table: the bill so far, and the way out. */
@Component({
  selector: 'app-registered-desk-buttons',
  imports: [VarTextPipe],
  template: `
    @if (isAddOrderAllow()) {
      <button
        type="button"
        class="icon-button"
        [attr.aria-label]="'modal.prepaymentList.title' | var_text"
        (click)="oneAtATime(showPreorder)"
      >
        <i class="app-icon-precheck" aria-hidden="true"></i>
      </button>
    }
    <button type="button" class="icon-button" aria-label="Покинуть столик" (click)="oneAtATime(closeDesk)">
      <i class="app-icon-logout" aria-hidden="true"></i>
    </button>
  `,
  styles: `
    :host {
      display: flex;
      flex: none;
    }
    :host([aria-busy='true']) {
      opacity: 0.5;
    }
  `,
  host: { '[attr.aria-busy]': 'isBusy()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RegisteredDeskButtonsComponent {
  readonly qrUrlDesk = input('');
  readonly orderId = input('');
  readonly isAddOrderAllow = input(false);

  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly orderState = inject(OrderStateService);
  private readonly cartStore = inject(CartStore);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly watch = inject(RegisteredDeskLogoutService);

  /**
   * Both values are needed. An order without the table's code counts as no open order, and the
   * guest is asked before leaving.
   */
  private readonly isOpenOrder = computed(() => !!this.qrUrlDesk() && !!this.orderId());
  protected readonly isBusy = signal(false);

  /**
   * An arrow function in a field, because the template passes it on as a value and a plain method
   * would lose its `this`.
   */
  protected readonly showPreorder = async (): Promise<void> => {
    const order_id = this.orderId();
    if (!order_id) {
      await this.popovers.createPopover(RegDeskPopoverTemplatePreorderComponent);
      return;
    }
    // A failed request becomes null here, so it ends in the alert and does not reject through
    // `oneAtATime`.
    const order = await this.api.prepaymentBill({ order_id }).catch(() => null);
    // The words for a table without an order would have the guest order once more.
    if (!order) await this.alerts.alert('', 'Не удалось загрузить счет. Ваш заказ принят, попробуйте позже.');
    else await this.nav.openModal('PrepaymentListModalComponent', { cssClass: 'auto-height' }, { order });
  };

  protected readonly closeDesk = (): Promise<void> =>
    this.isOpenOrder() ? this.logoutWithOrder() : this.logoutWithoutOrder();

  protected async oneAtATime(action: () => Promise<void>): Promise<void> {
    if (this.isBusy()) return;
    // Set before the first await, so a second tap finds it already true. `finally` lowers it even
    // when the action rejects, else both buttons would stay dead.
    this.isBusy.set(true);
    await action().finally(() => this.isBusy.set(false));
  }

  private async logoutWithOrder(): Promise<void> {
    const refusal = await this.leave();
    if (refusal === null) return;
    // The whole text has to match apart from its case: "Невозможно закрыть стол" opens the
    // popover, while the same words with a full stop go to the alert.
    if (refusal.toLowerCase() === NOT_PAID_YET)
      await this.popovers.createPopover(RegDeskPopoverTemplateExitImpossibleComponent);
    else await this.alerts.alert('', refusal);
  }

  private async logoutWithoutOrder(): Promise<void> {
    // Remembered before the question, which may stay open for long. If the guest's table has
    // changed by the time of the answer, `leave` sees the difference and does nothing.
    const table = this.orderState.getQrUrlDesk();
    const { data } = await this.popovers.createPopover(RegDeskPopoverTemplateExitSubmitComponent);
    // Only an explicit `true` leaves. A popover dismissed in another way gives null, as a
    // successful exit does, and nothing more is shown.
    const warningText = data === true ? await this.leave(table) : null;
    if (warningText !== null)
      await this.popovers.createPopover(RegDeskPopoverTemplateUnavailableDeskComponent, { warningText });
  }

  /**
   * Leaves the table. Answers null, or the server's words when that is refused. If the table has ended meanwhile by
   * itself, nothing is changed: the guest may have begun something new.
   */
  private async leave(table = this.orderState.getQrUrlDesk()): Promise<string | null> {
    const hasEnded = () => this.orderState.getQrUrlDesk() !== table;
    if (hasEnded()) return null;
    try {
      await this.api.closeDesk({ code_qr: this.qrUrlDesk() });
    } catch (failure) {
      // A failure without a description gives an empty string, not null, so the callers still
      // treat it as a refusal.
      return hasEnded() ? null : ((failure as ApiReply | null)?.error_description ?? '');
    }
    if (hasEnded()) return null;
    this.watch.forgetTable();
    // `forgetTable` keeps the cart, so it is emptied separately here.
    this.cartStore.clear();
    void this.nav.main();
    return null;
  }
}
