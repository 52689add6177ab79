/*
 * Lists the saved bank cards held by `ProfileSectionsService`, with a delete button on each. Under
 * Sber acquiring the add button gives way to a hint in the empty list; otherwise the button opens
 * a sheet, and a positive answer reloads the sections. Deleting also touches the cart, since the
 * card being removed may be the one chosen there for payment.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { answerOf, ModalCtrlService } from '../../core/modals';
import type { AcquiringCard } from '../../core/server';
import { CartStateService } from '../../order/params';
import { ShopSettingsStore } from '../../order/settings';
import { BankCardComponent } from '../../ui/bank-card';
import { DeleteButtonComponent } from '../../ui/delete-button';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { ProfileTextPipe } from '../look/profile-text-pipe';
import { ProfileSectionsService } from '../page/profile-sections-service';

/** The buyer's saved bank cards. Sber saves a card only while an order is paid, so there none can be added here. */
@Component({
  selector: 'app-default-cards-info, app-card-list',
  imports: [BankCardComponent, DeleteButtonComponent, EmptyNoteComponent, ProfileTextPipe],
  template: `
    @if (sections.cardList.length) {
      <ol class="layers">
        @for (card of sections.cardList; track card.id) {
          <li class="row">
            <span class="place">{{ $index + 1 }}.</span>
            <app-bank-card [card]="card" />
            <button [appDelete]="card.card_number" (click)="deleteCard(card)"></button>
          </li>
        }
      </ol>
    } @else {
      <app-empty-note icon="app-icon-card">
        {{ 'profile.cardsInfo.noCardsMessage' | profile_text }}
        @if (shop.isAcquiringSber) {
          <span class="second">{{ 'profile.cardsInfo.howToAddCardMessage' | profile_text }}</span>
        }
      </app-empty-note>
    }
    @if (!shop.isAcquiringSber) {
      <button type="button" class="button main" (click)="addCard()">
        <i class="app-icon-plus" aria-hidden="true"></i>
        {{ 'profile.cardsInfo.addCardLabel' | profile_text }}
      </button>
    }
  `,
  styleUrl: './saved-list.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardListComponent {
  private readonly modals = inject(ModalCtrlService);
  private readonly cartState = inject(CartStateService);
  protected readonly shop = inject(ShopSettingsStore);
  protected readonly sections = inject(ProfileSectionsService);

  protected async addCard(): Promise<void> {
    // The shop's acquiring id goes along to the sheet; an undefined id becomes null, so the
    // parameter is always given.
    const result = await this.modals.openModal(
      'AcquiringCardAddModal',
      { cssClass: 'large-height' },
      { acquiringId: this.shop.acquiring_id ?? null },
    );
    // Only a truthy answer reloads the list; the raw result has to pass through `answerOf` first.
    if (answerOf(result)) await this.sections.reload();
  }

  protected async deleteCard({ id }: AcquiringCard): Promise<void> {
    const isGone = await this.sections.deleteAcquiringCard(id);
    // The cart is read after the deletion has finished, so a card chosen meanwhile counts too.
    // With card 7 deleted and card 9 in the cart, the choice stays; with 7 in the cart, it becomes
    // null. A failed deletion leaves the cart alone.
    if (isGone && id === this.cartState.acquiringCardId) this.cartState.setAcquiringCardId(null);
  }
}
