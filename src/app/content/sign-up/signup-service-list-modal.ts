import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';

/** Closes with the name of a service, or with null for none. */
@trackVisit('signup-service-list-modal')
@Component({
  selector: 'message-modal',
  imports: [SheetComponent, VarTextPipe],
  template: `
    <app-sheet autoHeight closeButton name="Услуги" [title]="'sale-point-list.header.title' | var_text">
      <button type="button" class="choice second" (click)="sheet.close(null)">
        - {{ 'global.notSelectedLabel' | var_text }} -
      </button>
      @for (service of signupServiceList(); track $index) {
        <button type="button" class="choice" (click)="sheet.close(service)">{{ service }}</button>
      }
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignupServiceListModal {
  readonly signupServiceList = input.required<string[]>();
  protected readonly sheet = injectSheet<'SignupServiceListModal'>();
}
