import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  inject,
  signal,
  viewChild,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ApiService } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { LockedDirective } from '../../ui/field';
import { SheetComponent } from '../../ui/sheet';

/** By then the sheet has risen: a keyboard that comes earlier makes it jump. */
const FOCUS_DELAY_MS = 300;

/** Ties a plastic card to the buyer. No screen leads here yet. */
@trackVisit('card-activate-modal')
@Component({
  selector: 'app-card-activate-page',
  imports: [LockedDirective, SheetComponent, VarTextPipe],
  template: `
    @let hint = 'modal.cardActivate.inputCardNumberPlaceholder' | var_text;
    <app-sheet closeButton [title]="'card-activate.header.title' | var_text">
      <form
        id="card-activate"
        class="field"
        [appLocked]="isBusy()"
        (submit)="$event.preventDefault(); clickActivate(field.value)"
      >
        <input #field autocomplete="off" [attr.aria-label]="hint" [placeholder]="hint" />
      </form>
      <button footer type="submit" form="card-activate" class="button main" [disabled]="isBusy()">
        <i class="app-icon-check-circle" aria-hidden="true"></i>
        {{ 'modal.cardActivate.activateButton' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardActivatePageComponent {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  protected readonly isBusy = signal(false);

  constructor() {
    afterNextRender(() => setTimeout(() => this.field().nativeElement.focus(), FOCUS_DELAY_MS));
  }

  protected async clickActivate(cardNumber: string): Promise<void> {
    if (this.isBusy()) return;
    const text = (key: string) => this.texts.getVariable(`modal.cardActivate.${key}`);
    if (!cardNumber) return void this.alerts.error(text('alertError.noCardNumber'));
    this.isBusy.set(true);
    try {
      await this.api.cardActivate({ card_number: cardNumber });
      await this.alerts.alert(text('alertSuccess.header'), text('alertSuccess.message'));
    } catch (failure) {
      await this.alerts.error(failure);
    }
    this.isBusy.set(false);
  }
}
