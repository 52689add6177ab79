/*
 * Shows the bonus balance the opener passed in, then replaces it with a fresh one and lists the
 * operations. The first load and the repeat button of the error page go through
 * loadBonusTransactions, which keeps the failure flag; lookAgain gets the bare load, so a failure
 * there does not replace the list with the error page. The list and the balance are asked for
 * together, but the list alone decides whether loading has failed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { lookAgain } from '../../core/look-again';
import { injectSheet } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import { ApiService, BuyerChangesService } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { EmptyNoteComponent } from '../../ui/empty-note';
import { ErrorPageComponent } from '../../ui/error-page';
import { SheetComponent } from '../../ui/sheet';
import { type BonusOperation, prepareBonusList } from './bonus-operations';

/**
 * With eight operations six are shown above the button for the rest; with six or fewer there is no
 * button.
 */
const SHOWN_AT_FIRST = 6;

/** The balance, with what was earned and spent. */
@trackVisit('profile-bonus-modal')
@Component({
  selector: 'app-profile-bonus',
  imports: [EmptyNoteComponent, ErrorPageComponent, SheetComponent, VarTextPipe],
  template: `
    <app-sheet icon="app-icon-coins" [title]="title">
      <b class="balance">{{ total() }}</b>
      @if (failed()) {
        <app-error-page (repeatEvent)="loadBonusTransactions()" />
      } @else if (transactionsList()?.length === 0) {
        <app-empty-note icon="app-icon-coins">Здесь пока ничего нет</app-empty-note>
      } @else {
        <div class="layers">
          <p class="ends-row small second">
            <span>{{ 'modal.profileBonus.list.operationDateTitle' | var_text }}</span>
            <span>{{ 'modal.profileBonus.list.bonusAmountTitle' | var_text }}</span>
          </p>
          @for (operation of shown(); track $index) {
            <article>
              <p class="ends-row">
                <span>{{ operation.date }}</span>
                @if (operation.sum) {
                  <b class="sum" [class.spent]="operation.writeOffBonus">
                    {{ operation.sum }}<i class="app-icon-coins" aria-hidden="true"></i>
                  </b>
                }
              </p>
              @if (operation.expiry) {
                <p class="small second">
                  {{ 'modal.profileBonus.list.expireAtTitle' | var_text }} {{ operation.expiry }}
                </p>
              }
            </article>
          }
          @if (shown().length < (transactionsList()?.length ?? 0)) {
            <button type="button" class="link" (click)="isShowAllBonuses.set(true)">
              {{ 'modal.profileBonus.list.showAllLabel' | var_text }}
            </button>
          }
        </div>
      }
      <button footer type="button" class="button full" (click)="sheet.close()">
        {{ 'global.closeLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  styles: `
    .balance {
      display: block;
      margin-bottom: var(--s4);
      font-size: calc(var(--t5) / 2);
      font-weight: var(--w-loud);
      line-height: 1;
      letter-spacing: -0.03em;
    }
    .ends-row > :last-child {
      text-align: end;
    }
    .sum {
      --size: 18px;
      display: flex;
      align-items: center;
      gap: var(--s1);
      color: var(--good);
    }
    .spent {
      color: var(--bad);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileBonusModalComponent {
  /**
   * The balance shown until the fresh one arrives. Since total is linked to it, a later change of
   * this input would overwrite the fresh value too.
   */
  readonly balanceTotal = input(0);

  private readonly api = inject(ApiService);
  private readonly buyer = inject(BuyerChangesService);
  protected readonly sheet = injectSheet<'ProfileBonusModalComponent'>();
  /**
   * Read once when the sheet is created, so a later change of the texts does not reach an open
   * sheet.
   */
  protected readonly title = inject(OrgService).isZurrow
    ? 'Баланс зурров'
    : inject(VariablesStateService).getVariable('modal.profileBonus.title');
  /** The profile may have been loaded before the latest operation. */
  protected readonly total = linkedSignal(this.balanceTotal);
  /**
   * Undefined means that no reply has come yet. The note about an empty list needs an empty array,
   * so it does not flash up during the first load.
   */
  protected readonly transactionsList = signal<BonusOperation[] | undefined>(undefined);
  protected readonly failed = signal(false);
  protected readonly isShowAllBonuses = signal(false);
  /**
   * An undefined end makes slice return the whole list, and a list that has not come yet counts as
   * empty.
   */
  protected readonly shown = computed(
    () => this.transactionsList()?.slice(0, this.isShowAllBonuses() ? undefined : SHOWN_AT_FIRST) ?? [],
  );

  constructor() {
    void this.loadBonusTransactions();
    lookAgain(() => this.load());
  }

  protected async loadBonusTransactions(): Promise<void> {
    // Cleared before the request, so the error page gives way while a repeated load is running.
    this.failed.set(false);
    try {
      await this.load();
    } catch (error) {
      console.error(error);
      this.failed.set(true);
    }
  }

  private async load(): Promise<void> {
    // Started before the list is awaited, so the two requests run side by side. The catch is
    // attached at once: a failed balance becomes undefined and is logged, and neither spoils the
    // list nor ends as an unhandled rejection.
    const buyer = this.api.buyerInfo(true).catch(console.warn);
    const { list } = await this.api.transactionsList();
    // Set before the balance is awaited, so a slow balance does not hold back the operations.
    this.transactionsList.set(prepareBonusList(list));
    const known = await buyer;
    // Without a fresh balance the sheet keeps the number it already shows.
    if (!known) return;
    this.total.set(known.balance_total ?? 0);
    // Passes the fresh buyer on through the shared service, so its listeners get the same balance
    // as this sheet.
    this.buyer.accepted.next(known);
  }
}
