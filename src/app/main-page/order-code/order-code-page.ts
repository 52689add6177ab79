import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  numberAttribute,
  type OnInit,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { LookAgain, lookAgain } from '../../core/look-again';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { type DrawnCode, FRESH_MS, OrderCodeService, stillWorks } from '../../core/payment-code';
import { Latest } from '../../core/start';
import { VarTextPipe } from '../../core/texts';
import { AcquiringCardsStateService, PaymentCard } from '../../order/cards';
import { CartStore } from '../../order/params';
import { trackVisit } from '../../shell/events';
import { GetAcquiringCardTitlePipe } from '../../ui/cards';
import { SheetComponent } from '../../ui/sheet';

/** The server tells only for some codes when they expire. */
const works = (code: DrawnCode) => !code.expired_at || stillWorks(code);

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
  private readonly cartStore = inject(CartStore);
  private readonly paymentCard = inject(PaymentCard);
  private readonly modals = inject(ModalCtrlService);
  private readonly sheet = injectSheet();
  private readonly destroyRef = inject(DestroyRef);
  private readonly latest = new Latest();

  protected readonly cardList = this.paymentCard.saved;
  /** The card that pays; null for the common code. */
  protected readonly selectedCardId = computed(() =>
    this.cardPaymentSelected() ? this.paymentCard.idAtTill() : null,
  );
  private readonly drawn = signal({ cardId: null as string | null, codes: [] as DrawnCode[], at: 0 });
  /** Once another card is chosen, nobody can pay with the one before. */
  protected readonly codeTemplateHtml = computed(() =>
    this.drawn().cardId === this.selectedCardId() ? this.drawn().codes : [],
  );
  protected readonly codeTemplateHtmlLoaded = signal(false);
  protected readonly isLoading = signal(false);

  constructor() {
    lookAgain(() => this.isLoading() || this.isFresh() || this.renewCode());
    const again = inject(LookAgain);
    this.destroyRef.onDestroy(() => void again.afresh().catch(console.warn)); // the till may have booked points
  }

  ngOnInit(): void {
    void this.start();
  }

  private async start(): Promise<void> {
    if (this.cardPaymentSelected()) {
      this.isLoading.set(true);
      const hasCards = await this.loadAcquiringCards();
      this.isLoading.set(false);
      if (!hasCards) return;
    }
    await this.loadData();
  }

  /** Shows a code of the selected card; without one, asks the guest for a card first. */
  async loadData(): Promise<void> {
    if (!this.cardPaymentSelected() || this.selectedCardId()) await this.orderCodeHtml();
    else if (this.cardPaymentEnabled()) await this.changeAcquiringCard();
  }

  /** The sheet applies the choice, also when it is closed without an answer. */
  async changeAcquiringCard(): Promise<void> {
    const before = this.selectedCardId();
    const isChosen = await this.modals.openModal(
      'AcquiringCardListModal',
      { cssClass: 'auto-height' },
      { selectMode: true, onlyRecurrent: true, fromOrderPage: true },
    );
    if (!this.selectedCardId() && before) this.keepCard(before);
    const isCodeMissing = isChosen === true || !this.codeTemplateHtml().length;
    if (this.selectedCardId() && isCodeMissing) await this.orderCodeHtml();
  }

  /** Only a saved card can pay at the till: whoever turns to another one, and adds none, goes on with theirs. */
  private keepCard(cardId: string): void {
    this.cartStore.setActiveValueForNewCard(false);
    this.cartStore.setAcquiringCardId(cardId);
  }

  closeModal(): Promise<void> {
    return this.sheet.close();
  }

  private async orderCodeHtml(): Promise<void> {
    this.drawn.set({ cardId: this.selectedCardId(), codes: [], at: 0 });
    this.isLoading.set(true);
    if (await this.renewCode()) this.isLoading.set(false);
  }

  /** The cashier may be reading it, or typing its digits: it does not change in the guest's hand. */
  private isFresh(): boolean {
    const codes = this.codeTemplateHtml();
    const isYoung = codes.length > 0 && Date.now() - this.drawn().at < FRESH_MS;
    return isYoung && codes.every(works);
  }

  /** The code in sight stays until its successor is there. False when another was asked for meanwhile. */
  private async renewCode(): Promise<boolean> {
    const cardId = this.selectedCardId();
    if (this.cardPaymentSelected() && !cardId) return true;
    const type = this.cardPaymentSelected() ? this.codeTypePayment() : this.codeTypeCommon();
    const isLatest = this.latest.begin();
    const show = (codes: DrawnCode[]) => isLatest() && this.drawn.set({ cardId, codes, at: Date.now() });
    const codes = await this.orderCodes.getCodeHtml(type, cardId ?? undefined, this.destroyRef, show);
    if (!isLatest()) return false;
    if (codes.length) {
      show(codes);
      this.codeTemplateHtmlLoaded.set(true);
    } else if (!this.drawn().codes.every(works)) {
      show([]); // the guest can ask again
    }
    return true;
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
