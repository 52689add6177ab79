import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { StrayTaps, TapPauseDirective } from '../../ui/tap-pause';
import { CartStateService, CartStore, OrderParamsPaymentsStateService, PaymentTypeCode } from '../params';
import { ChangeFromFieldComponent } from '../rows';
import { OrderTypeStateService } from '../type-and-place';

/** Asks how the order will be paid. Each choice is stored at once. Closes with true when a card is chosen. */
@trackVisit('payment-type-modal')
@Component({
  selector: 'app-payment-type',
  imports: [ChangeFromFieldComponent, SheetComponent, TapPauseDirective, VarTextPipe],
  template: `
    <app-sheet icon="app-icon-wallet" [title]="'modal.paymentType.title' | var_text">
      <div role="radiogroup" appTapPause [attr.aria-label]="'modal.paymentType.title' | var_text">
        @for (type of types(); track type.code) {
          <button
            type="button"
            role="radio"
            class="row option"
            [attr.aria-checked]="type.code === cartStore.paymentType"
            (click)="changePaymentType(type.code)"
          >
            <span class="mid">{{ type.name }}</span>
            <span class="tick round" [class.on]="type.code === cartStore.paymentType">
              <i class="app-icon-ok" style="--size: 18px" aria-hidden="true"></i>
            </span>
          </button>
        }
      </div>
      <app-change-from-field
        [label]="'modal.paymentType.changeFromLabel' | var_text"
        [placeholder]="'modal.paymentType.changeFromPlaceholder' | var_text"
      />
      <button footer type="button" class="button main" (click)="sheet.close()">
        {{ 'modal.paymentType.continueLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShopPaymentTypeModal {
  protected readonly cartStore = inject(CartStore);
  private readonly orderType = inject(OrderTypeStateService);
  private readonly payments = inject(OrderParamsPaymentsStateService);
  protected readonly modals = inject(ModalCtrlService);
  protected readonly sheet = injectSheet<'ShopPaymentTypeModal'>();
  private readonly cartState = inject(CartStateService);
  private readonly strayTaps = inject(StrayTaps);

  /** In ascending order of the codes. */
  protected readonly types = computed(() =>
    Object.entries(this.cartStore.correctPaymentTypes).map(([code, name]) => ({ code, name })),
  );

  protected async changePaymentType(code: string): Promise<void> {
    const isCard = code === PaymentTypeCode.CARD_ONLINE;
    if (isCard && !(await this.chooseCard())) return;
    const { type } = this.orderType;
    // The only one on offer is no choice: the former one counts again when there are others.
    if (type && this.types().length > 1) {
      this.payments.setNewPaymentType(type, code);
      this.cartState.setPaymentType(code);
    }
    this.strayTaps.start(); // with the field for the change another row comes into the place of this one
    if (isCard) await this.sheet.close(true);
  }

  /** A saved card, or the wish to pay with a new one. */
  private async chooseCard(): Promise<boolean> {
    const options = { cssClass: 'auto-height' } as const;
    return (await this.modals.openModal('AcquiringCardListModal', options, { selectMode: true })) === true;
  }
}
