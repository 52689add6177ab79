/*
 * Shows the payment type held in the cart store and, when a card pays, a second line with that
 * card; the field for change stands below. A tap opens the payment sheet, and the sheet's answer
 * decides whether the saved cards are fetched anew. Names and labels come from the service that
 * the order page shares and from the injected text keys.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { NavService } from '../../core/navigation';
import { VarTextPipe } from '../../core/texts';
import { GetAcquiringCardTitlePipe } from '../../ui/cards';
import { PaymentCard } from '../cards/payment-card';
import { CartStore } from '../params/cart-store';
import { ChangeFromFieldComponent } from './change-from-field-component';
import { OrderParamsAndPageService } from './order-params-and-page-service';
import { OrderRowComponent } from './order-row-component';
import { ORDER_ROW_TEXTS } from './order-row-texts';
import { OrderScreenSetUp } from './order-screen-set-up';

/** How the order is paid: with which card, or from which banknote the courier gives change. */
@Component({
  selector: 'app-order-payment-row',
  imports: [ChangeFromFieldComponent, GetAcquiringCardTitlePipe, OrderRowComponent, VarTextPipe],
  template: `
    <app-order-row icon="app-icon-card" [label]="texts.payment | var_text" (click)="changePaymentType()">
      <span class="two">{{ choices.getTypePaymentName(cartStore.paymentType) }}</span>
      @if (isCardShown()) {
        <span class="small second">
          @if (card.id()) {
            {{ card.id() | getAcquiringCardTitle: card.saved() }}
          } @else if (screen.areCardsKnown()) {
            {{ texts.anotherCard | var_text }}
          } @else {
            &nbsp;
          }
        </span>
      }
    </app-order-row>
    <app-change-from-field
      [label]="texts.changeFrom | var_text"
      [placeholder]="texts.changeFromPlaceholder | var_text"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderPaymentRowComponent {
  private readonly nav = inject(NavService);
  /**
   * Not provided in root: a screen above this row must list ORDER_SCREEN_PROVIDERS, or the row
   * can't be created.
   */
  protected readonly screen = inject(OrderScreenSetUp);
  protected readonly cartStore = inject(CartStore);
  protected readonly texts = inject(ORDER_ROW_TEXTS);
  protected readonly choices = inject(OrderParamsAndPageService);
  protected readonly card = inject(PaymentCard);
  /**
   * Without payment types on offer the card line goes as well. Until the cards are known the line
   * holds a non-breaking space, so the row keeps its height when the title arrives.
   */
  protected readonly isCardShown = computed(
    () => this.cartStore.isCardPayment && this.cartStore.correctPaymentTypesCount > 0,
  );

  /** What the buyer has chosen is not offered for this order type or place: the row asks for another choice. */
  get isChoiceMissing(): boolean {
    // Looks for the code among the keys on offer. If "card" is chosen and the only key is "cash",
    // this is true.
    return !(this.cartStore.paymentType in this.cartStore.correctPaymentTypes);
  }

  async changePaymentType(): Promise<void> {
    const isCardChosen = await this.nav.openModal('ShopPaymentTypeModal', { cssClass: 'auto-height' });
    // Any other result, such as that of a dismissed sheet, leaves the cards as they are. The load
    // handles its own failure, so nothing is caught here.
    if (isCardChosen === true) await this.screen.loadAcquiringCards(true);
  }
}
