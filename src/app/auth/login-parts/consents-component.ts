import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject, model } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { AppSettingsStateService } from '../../core/store';
import { AgreementCheckboxComponent } from './agreement-checkbox-component';
import { AgreementComponent } from './agreement-component';

/** What a guest agrees to before a code is sent: the personal data, where the brand asks for it, and the offer. */
@Component({
  selector: 'app-consents',
  imports: [AgreementCheckboxComponent, AgreementComponent, AsyncPipe],
  template: `
    @if (appSettings.formPersonalDataEnabled) {
      <app-agreement-checkbox
        agreementTextPath="agreement.personal-data"
        [title]="(appSettings.formPersonalDataTitle$ | async) || 'Согласие на обработку персональных данных'"
        [agreementValue]="isAgreementSelected()"
        (agreementSelectEvent)="isAgreementSelected.set($event)"
      />
    }
    <app-agreement (showAgreementEvent)="showAgreement($event)" />
  `,
  styles: `
    :host {
      display: block;
      margin-top: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsentsComponent {
  readonly isAgreementSelected = model.required<boolean>();

  private readonly modals = inject(ModalCtrlService);
  protected readonly appSettings = inject(AppSettingsStateService);

  protected showAgreement(event: Event): void {
    event.preventDefault();
    void this.modals.openModal('AgreementPage', { cssClass: 'large-height' });
  }
}
