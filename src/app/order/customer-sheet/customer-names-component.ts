import { ChangeDetectionStrategy, Component, inject, type WritableSignal } from '@angular/core';
import { VarTextPipe } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { FieldComponent } from '../../ui/field';
import { CustomerNamesForm } from './customer-names-form';

/** The names as fields of one block, with further fields between the tags. */
@Component({
  selector: 'app-customer-names',
  imports: [FieldComponent, VarTextPipe],
  template: `
    <div class="layers">
      @for (field of form.fields; track field.label) {
        @if (field.isShown()) {
          <app-field [label]="field.label | var_text" [required]="field.isRequired()">
            <input
              #input
              [autocomplete]="field.autocomplete"
              [required]="field.isRequired()"
              [value]="field.text()"
              (input)="change(field.text, input)"
            />
          </app-field>
        }
      }
      <ng-content />
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerNamesComponent {
  private readonly validate = inject(ValidateService);
  protected readonly form = inject(CustomerNamesForm);

  protected async change(name: WritableSignal<string>, field: HTMLInputElement): Promise<void> {
    name.set(await this.validate.filterInputOnlyLetters(field.value, field));
  }
}
