import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  inject,
  input,
  numberAttribute,
  type OnInit,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { SafeHtmlPipe } from '../../core/html';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { type DrawnCode, OrderCodeService } from '../../core/payment-code';
import { Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import { AcquiringCardsStateService } from '../../order/cards';
import { CartStateService } from '../../order/params';
import { trackVisit } from '../../shell/events';
import { GetAcquiringCardTitlePipe } from '../../ui/cards';
import { SheetComponent } from '../../ui/sheet';

/** The codes that a guest shows at the till, to be known there or to pay with a saved bank card. */
@trackVisit('order-code-modal')
@Component({
  selector: 'app-order-code-page',
  imports: [GetAcquiringCardTitlePipe, SafeHtmlPipe, SheetComponent, VarTextPipe],
  providers: [AcquiringCardsStateService],
  host: { class: 'accent-sheet' },
  templateUrl: './order-code-page.html',
  styleUrl: './order-code-page.css',
  encapsulation: ViewEncapsulation.None, // the pictures come as markup
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderCodePage implements OnInit {
  readonly cardPaymentEnabled = input(false);
  /** Shows a code that pays with a card, in place of the common one. */
  readonly cardPaymentSelected = input(false);
  readonly codeTypeCommon = input(0, { transform: numberAttribute });
  readonly codeTypePayment = input(0, { transform: numberAttribute });
  /** Openers hand it over for the page that offers the choice; the code itself does not depend on it. */
  readonly commonCodeEnabled = input(false);

  private readonly orderCodes = inject(OrderCodeService);
  private readonly cards = inject(AcquiringCardsStateService);
  private readonly cart = inject(CartStateService);
  private readonly modals = inject(ModalCtrlService);
  private readonly sheet = injectSheet();
  private readonly destroyRef = inject(DestroyRef);
  private readonly latest = new Latest();

  protected readonly cardList = toSignal(this.cards.list$);
  protected readonly selectedCardId = signal<string | null | undefined>(null);
  protected readonly codeTemplateHtml = signal<DrawnCode[]>([]);
  protected readonly codeTemplateHtmlLoaded = signal(false);
  protected readonly isLoading = signal(false);

  ngOnInit(): void {
    void this.start();
  }

  private async start(): Promise<void> {
    if (this.cardPaymentSelected()) {
      this.isLoading.set(true);
      const hasCards = await this.loadAcquiringCards();
      this.isLoading.set(false);
      if (!hasCards) return;
      this.selectedCardId.set(this.cards.list.find((card) => card.is_recurrent)?.id);
    }
    await this.loadData();
  }

  /** Shows a code of the selected card; without one, asks the guest for a card first. */
  async loadData(mayAskForCard = true): Promise<void> {
    const cardId = this.selectedCardId();
    if (!this.cardPaymentSelected()) return this.orderCodeHtml(this.codeTypeCommon());
    if (cardId) return this.orderCodeHtml(this.codeTypePayment(), cardId);
    this.dropCodes();
    if (mayAskForCard && this.cardPaymentEnabled()) await this.changeAcquiringCard();
  }

  async changeAcquiringCard(): Promise<void> {
    const isChosen = await this.modals.openModal(
      'AcquiringCardListModal',
      { cssClass: 'auto-height' },
      { selectMode: true, onlyRecurrent: true, fromOrderPage: true },
    );
    if (isChosen !== true || !(await this.loadAcquiringCards())) return;
    this.selectedCardId.set(this.cart.acquiringCardId);
    await this.loadData(false);
  }

  closeModal(): Promise<void> {
    return this.sheet.close();
  }

  private async orderCodeHtml(type: number, cardId?: string): Promise<void> {
    this.dropCodes();
    const isLatest = this.latest.begin();
    this.isLoading.set(true);
    const codes = await this.orderCodes.getCodeHtml(type, cardId);
    if (!isLatest()) return;
    this.isLoading.set(false);
    this.codeTemplateHtml.set(codes);
    if (codes.length) this.codeTemplateHtmlLoaded.set(true);
  }

  /** At once, together with those on their way, so that nobody pays with the card that was selected before. */
  private dropCodes(): void {
    this.codeTemplateHtml.set([]);
    this.isLoading.set(false);
    this.latest.drop();
  }

  /** Whether they came; the guest has been told if not. */
  private async loadAcquiringCards(): Promise<boolean> {
    try {
      await this.cards.fetchCards(true, this.destroyRef);
      return true;
    } catch {
      return false;
    }
  }
}
