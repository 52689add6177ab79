import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../sheet';

/** The whole text of an agreement that a checkbox speaks of. */
@Component({
  selector: 'app-agreement-text-modal',
  imports: [SafeHtmlPipe, SheetComponent, VarTextPipe],
  template: `
    <app-sheet name="Соглашение">
      <div class="agreement__text long-text" [innerHTML]="agreementTextPath() | var_text | safeHtml"></div>
      <button footer type="button" class="button full" (click)="sheet.close()">
        {{ 'global.closeLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgreementTextModalComponent {
  /** The key of the server's text. */
  readonly agreementTextPath = input.required<string>();
  protected readonly sheet = injectSheet();
}
