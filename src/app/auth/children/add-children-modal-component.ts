import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { injectSheet } from '../../core/modals';
import type { Gender } from '../../core/server';
import { VariablesStateService, VarTextPipe } from '../../core/texts';
import { ValidateService } from '../../core/validation';
import { trackVisit } from '../../shell/events';
import { DateFieldComponent } from '../../ui/date-field';
import { FieldComponent } from '../../ui/field';
import { SheetComponent } from '../../ui/sheet';
import { SwitchComponent, type SwitchOption } from '../../ui/switch';
import { dayText } from '../birthday';
import type { Child } from './child';

/** Asks for one child of the buyer, and closes with it. */
@trackVisit('add-children-modal')
@Component({
  selector: 'app-add-children-modal',
  imports: [DateFieldComponent, FieldComponent, SheetComponent, SwitchComponent, VarTextPipe],
  template: `
    <app-sheet icon="app-icon-user" [title]="'modal.addChildren.title' | var_text">
      <div class="layers">
        <app-field [label]="'modal.addChildren.nameLabel' | var_text">
          <input
            #field
            [placeholder]="'modal.addChildren.namePlaceholder' | var_text"
            [value]="name()"
            (input)="setName(field)"
          />
        </app-field>
        <app-date-field
          min="1981-01-01"
          [max]="maxDate"
          [label]="'modal.addChildren.birthdayLabel' | var_text"
          [placeholder]="'global.chooseDate' | var_text"
          [(value)]="birthDate"
        />
      </div>
      <app-switch
        [label]="'modal.addChildren.genderLabel' | var_text"
        [options]="genders"
        [(value)]="gender"
      />
      <button
        footer
        type="button"
        class="button main"
        [disabled]="!child()"
        (click)="sheet.close(child() ?? undefined)"
      >
        {{ 'global.addLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  styles: `
    app-switch {
      margin-top: var(--s4);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AddChildrenModalComponent {
  private readonly texts = inject(VariablesStateService);
  private readonly validate = inject(ValidateService);
  protected readonly sheet = injectSheet<'AddChildrenModalComponent'>();

  protected readonly maxDate = dayText(new Date());
  protected readonly genders: SwitchOption<Gender>[] = [
    { value: 'male', label: this.texts.getVariable('modal.addChildren.genderMale') },
    { value: 'female', label: this.texts.getVariable('modal.addChildren.genderFemale') },
  ];
  protected readonly name = signal('');
  protected readonly birthDate = signal<string | null | undefined>(null);
  protected readonly gender = signal<Gender | undefined>(undefined);

  protected readonly child = computed((): Child | null => {
    const [name, birthDate, gender] = [this.name(), this.birthDate(), this.gender()];
    return name && birthDate && gender ? { name, birthDate, gender } : null;
  });

  protected async setName(field: HTMLInputElement): Promise<void> {
    this.name.set(await this.validate.filterInputOnlyLetters(field.value, field));
  }
}
