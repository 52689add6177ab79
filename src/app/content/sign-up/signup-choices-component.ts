import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { DateFieldComponent } from '../../ui/date-field';
import { PickedFieldComponent } from '../picked-field/picked-field-component';
import type { SignupForm } from './signup-form';

/** Where, for what and when: one block of fields, which a screen continues with its own between the tags. */
@Component({
  selector: 'app-signup-choices',
  imports: [DateFieldComponent, PickedFieldComponent, VarTextPipe],
  template: `
    @let rules = form().rules;
    @let timeLabel = 'signUp.timeLabel' | var_text;
    <app-picked-field
      [label]="rules.texts.address | var_text"
      [placeholder]="placeholder(rules.texts.noAddress | var_text)"
      [value]="form().salePointSelected()?.name"
      (click)="form().selectAddress()"
    />
    @if (form().services.length) {
      <app-picked-field
        [label]="rules.texts.service | var_text"
        [placeholder]="placeholder(rules.texts.noService | var_text)"
        [value]="form().serviceSelected()"
        (click)="form().selectService()"
      />
    }
    <app-date-field
      class="half"
      [label]="'signUp.dateLabel' | var_text"
      [min]="rules.schedule.minDate()"
      [max]="rules.schedule.maxDate"
      [value]="rules.schedule.date()"
      (valueChange)="rules.schedule.onDateChange($event)"
    />
    <app-picked-field
      class="half"
      [label]="timeLabel"
      [value]="rules.schedule.time()"
      (click)="form().selectTime(timeLabel)"
    />
    <ng-content />
  `,
  styles: `
    :host {
      grid-template-columns: repeat(2, minmax(0, 1fr));
    }
    :host > ::ng-deep :not(.half) {
      grid-column: 1 / -1;
    }
    .half ::ng-deep i {
      display: none;
    }
    :host ::ng-deep textarea {
      resize: none;
    }
  `,
  host: { class: 'layers' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupChoicesComponent {
  readonly form = input.required<SignupForm>();
  /** What stands for a missing choice is set between dashes. */
  readonly dashed = input(false, { transform: booleanAttribute });

  protected placeholder(text: string): string {
    return this.dashed() ? `- ${text} -` : text;
  }
}
