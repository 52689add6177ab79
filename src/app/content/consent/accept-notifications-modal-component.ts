import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { AcceptNotificationsService } from './accept-notifications-service';

@trackVisit('accept-notifications-modal')
@Component({
  selector: 'app-accept-notifications-modal',
  imports: [SheetComponent, VarTextPipe],
  template: `
    <app-sheet [title]="'newsletter.modal.header.title' | var_text">
      <p>{{ 'newsletter.modal.text' | var_text }}</p>
      <button type="button" class="link" (click)="showAgreementTextModal()">
        {{ 'modal.acceptNotification.conditionText' | var_text }}
      </button>
      <div footer>
        <button type="button" class="button main" [disabled]="isSending()" (click)="setAcceptNotification()">
          {{ 'modal.acceptNotification.acceptBtnText' | var_text }}
        </button>
        <button type="button" class="button text full remind-later-text" (click)="remindLaterEvent()">
          {{ 'modal.acceptNotification.cancelBtnText' | var_text }}
        </button>
      </div>
    </app-sheet>
  `,
  styles: `
    .link {
      min-height: var(--touch);
      text-align: start;
    }
    .remind-later-text {
      margin-top: var(--s1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AcceptNotificationsModalComponent {
  private readonly alerts = inject(AlertService);
  private readonly consent = inject(AcceptNotificationsService);
  private readonly modals = inject(ModalCtrlService);
  private readonly sheet = injectSheet<'AcceptNotificationsModalComponent'>();

  protected readonly isSending = signal(false);

  protected async setAcceptNotification(): Promise<void> {
    if (this.isSending()) return;
    this.isSending.set(true);
    try {
      await this.consent.setIsRefusedReceiveMessages(false);
      if (!this.consent.isRefusedReceiveMessages) await this.sheet.close();
    } catch (error) {
      void this.alerts.error(error);
    }
    this.isSending.set(false);
  }

  protected async remindLaterEvent(): Promise<void> {
    this.consent.putOff();
    await this.sheet.close();
  }

  protected async showAgreementTextModal(): Promise<void> {
    const inputs = { agreementTextPath: 'agreement.newsletter' };
    await this.modals.openOverFirst('AgreementTextModalComponent', { cssClass: 'large-height' }, inputs);
  }
}
