import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
  type OnInit,
  signal,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { type AcquiringCard, ApiService } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { PaymentCard } from '../../order/cards';
import { CartStateService, CartStore } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { trackVisit } from '../../shell/events';
import { BankCardComponent } from '../../ui/bank-card';
import { SheetComponent } from '../../ui/sheet';
import { TapPauseDirective } from '../../ui/tap-pause';

/** Which card pays: a saved one, or another. Every choice counts at once. Closes with whether there is one. */
@trackVisit('acquiring-card-list-modal')
@Component({
  selector: 'app-acquiring-card-list-page',
  imports: [BankCardComponent, SheetComponent, TapPauseDirective, VarTextPipe],
  templateUrl: './acquiring-card-list-modal.html',
  styleUrl: './acquiring-card-list-modal.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AcquiringCardListModal implements OnInit {
  /** Without it the saved cards are only shown. */
  readonly selectMode = input(false);
  readonly onlyRecurrent = input<boolean>();
  /** Opened for the code at the till: there the list closes after a card's registration. */
  readonly fromOrderPage = input(false);

  private readonly alerts = inject(AlertService);
  private readonly api = inject(ApiService);
  private readonly nav = inject(NavService);
  private readonly shop = inject(ShopSettingsStore);
  private readonly destroyRef = inject(DestroyRef);
  private readonly sheet = injectSheet<'AcquiringCardListModal'>();
  private readonly cartState = inject(CartStateService);
  private readonly paymentCard = inject(PaymentCard);
  protected readonly cartStore = inject(CartStore);

  /** Null until the server has answered. */
  protected readonly cardList = signal<AcquiringCard[] | null>(null);
  protected readonly cardId = computed(() =>
    this.onlyRecurrent() ? this.paymentCard.idAtTill() : this.paymentCard.id(),
  );
  protected readonly isNewCardMethod = computed(
    () => this.cartState.newCardPayment.isActive && !this.cardId(),
  );
  protected readonly isBindCard = computed(() => this.cartState.newCardPayment.isBind);
  protected readonly isRegistering = signal(false);

  ngOnInit(): void {
    this.offerNewCard();
    void this.loadCards().then(() => this.offerNewCard()); // the chosen card may be gone
  }

  /** Null is another card. */
  protected choose(cardId: string | null): void {
    if (cardId && !this.selectMode()) return;
    this.cartStore.setActiveValueForNewCard(!cardId);
    this.cartStore.setAcquiringCardId(cardId);
  }

  protected async apply(): Promise<void> {
    this.cartStore.setAcquiringCardId(this.cardId()); // what was only proposed, too, is chosen by now
    // Sber saves a card during the payment itself; other providers need a registration first.
    if (this.isNewCardMethod() && this.isBindCard() && !this.shop.isAcquiringSber) await this.registerCard();
    else await this.sheet.close(!!this.cartState.acquiringCardId || this.isNewCardMethod());
  }

  private offerNewCard(): void {
    if (!this.cardId()) this.cartStore.setActiveValueForNewCard(true);
  }

  /** The new card is the chosen one then: the guest has just said that another shall pay. */
  private async registerCard(): Promise<void> {
    if (this.isRegistering()) return;
    this.isRegistering.set(true);
    const known = this.paymentCard.saved().map(({ id }) => id);
    try {
      const acquiringId = this.shop.acquiring_id || null;
      if (await this.nav.openModal('AcquiringCardAddModal', { cssClass: 'large-height' }, { acquiringId })) {
        await this.loadCards();
        const added = this.paymentCard.saved().filter(({ id }) => !known.includes(id));
        if (added.length === 1) this.choose(added[0].id);
      }
    } finally {
      this.isRegistering.set(false);
    }
    if (this.fromOrderPage()) await this.sheet.close();
  }

  private async loadCards(): Promise<void> {
    const request = { acquiring_id: this.shop.acquiring_id || null, only_recurrent: this.onlyRecurrent() };
    try {
      const cards = (await this.api.loadAcquiringCard(request, true)).data ?? [];
      this.cardList.set(cards);
      this.paymentCard.know(cards, this.onlyRecurrent());
    } catch (failure) {
      this.cardList.update((cards) => cards ?? []);
      if (!this.destroyRef.destroyed) await this.alerts.error(failure);
    }
  }
}
