import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';

/** The brand tavrin asks how its guest will pay before it shows a code. */
@trackVisit('order-code-type-modal')
@Component({
  selector: 'app-order-code-type-page',
  imports: [SafeHtmlPipe, SheetComponent, VarTextPipe],
  template: `
    <app-sheet name="Способ оплаты">
      @if ('order-code-type-select.card-payment-message' | var_text; as message) {
        <h2 [innerHTML]="message | safeHtml"></h2>
      }
      <div id="order-code-type-select-modal">
        @for (choice of choices; track choice.id) {
          <button
            type="button"
            class="row"
            [id]="'order-code-type-select-modal-' + choice.id"
            (click)="choice.open()"
          >
            <span class="mark"><i [class]="choice.icon" aria-hidden="true"></i></span>
            <b class="mid">{{ choice.text | var_text }}</b>
            <i class="app-icon-chevron-right" aria-hidden="true"></i>
          </button>
        }
      </div>
      <button footer type="button" class="button full" (click)="dismiss()">
        {{ 'global.closeLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  styles: `
    h2 {
      margin-bottom: var(--s4);
      font-size: var(--t3);
      line-height: var(--l3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderCodeTypePage {
  readonly commonCodeEnabled = input(false);
  readonly cardPaymentEnabled = input(false);
  readonly cardPaymentSelected = input(false);
  readonly codeTypeCommon = input<number | string>('');
  readonly codeTypePayment = input<number | string>();

  private readonly modals = inject(ModalCtrlService);
  private readonly sheet = injectSheet();

  protected readonly choices = [
    {
      id: 'cash',
      icon: 'app-icon-cash',
      text: 'order-code-type-select.button.code-common',
      open: () => this.codeCommon(),
    },
    {
      id: 'card-payment',
      icon: 'app-icon-phone',
      text: 'order-code-type-select.button.code-card-payment',
      open: () => this.codeCardPayment(),
    },
    {
      id: 'physical-card-payment',
      icon: 'app-icon-card',
      text: 'order-code-type-select.code-physical-card-payment',
      open: () => this.codeCommon(),
    },
  ];

  codeCommon(): Promise<unknown> {
    return this.showCode(false);
  }

  codeCardPayment(): Promise<unknown> {
    return this.showCode(true);
  }

  dismiss(): Promise<void> {
    return this.sheet.close();
  }

  /** This sheet stays open under the code. */
  private showCode(cardPaymentSelected: boolean): Promise<unknown> {
    return this.modals.openModal(
      'OrderCodePage',
      { cssClass: 'large-height' },
      {
        commonCodeEnabled: this.commonCodeEnabled(),
        cardPaymentEnabled: this.cardPaymentEnabled(),
        cardPaymentSelected,
        codeTypeCommon: this.codeTypeCommon(),
        codeTypePayment: this.codeTypePayment(),
      },
    );
  }
}
