import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SignupSettingsStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { FieldComponent, LockedDirective } from '../../ui/field';
import { SheetComponent } from '../../ui/sheet';
import { SheetSchedule } from './sheet-schedule';
import { SignupChoicesComponent } from './signup-choices-component';
import { SignupForm } from './signup-form';
import { SHEET_TEXTS } from './signup-texts';

/** Books a table or a service. It stays open afterwards, with an empty form. */
@trackVisit('signup-modal')
@Component({
  selector: 'app-signup-modal',
  imports: [FieldComponent, LockedDirective, SheetComponent, SignupChoicesComponent, VarTextPipe],
  template: `
    <app-sheet autoHeight icon="app-icon-date" [title]="'modal.signup.header.title' | var_text">
      <app-signup-choices [appLocked]="form.isBusy()" [form]="form">
        <app-field [label]="'modal.signup.booking.personsLabel' | var_text">
          <input
            #persons
            inputmode="numeric"
            maxlength="4"
            [placeholder]="'modal.signup.booking.personsPlaceholder' | var_text"
            [value]="form.person() ?? ''"
            (input)="setPerson(persons)"
          />
        </app-field>
        <app-field [label]="'modal.signup.booking.commentLabel' | var_text">
          <textarea
            #comment
            rows="3"
            maxlength="140"
            [placeholder]="'modal.signup.booking.commentPlaceholder' | var_text"
            [value]="form.comment()"
            (input)="form.comment.set(comment.value)"
          ></textarea>
        </app-field>
      </app-signup-choices>
      <button footer type="button" class="button main" [disabled]="form.isBusy()" (click)="form.submit()">
        {{ 'reservation.button.text' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupModal {
  private readonly settings = inject(SignupSettingsStateService);

  protected readonly form = new SignupForm({
    schedule: new SheetSchedule(this.settings),
    services: this.settings.serviceList,
    isAddressRequired: this.settings.isAddressRequired,
    texts: SHEET_TEXTS,
  });

  protected setPerson(field: HTMLInputElement): void {
    field.value = field.value.replace(/\D/g, '');
    this.form.person.set(field.value ? Number(field.value) : null);
  }
}
