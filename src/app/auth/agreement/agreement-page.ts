import { AsyncPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SafeHtmlPipe } from '../../core/html';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { VarTextReactivePipe } from '../../ui/texts';

/** The public offer that whoever logs in accepts. */
@trackVisit('agreement-modal')
@Component({
  selector: 'app-agreement-page',
  imports: [AsyncPipe, SafeHtmlPipe, SheetComponent, VarTextPipe, VarTextReactivePipe],
  template: `
    <app-sheet [title]="('agreement.header.title' | var_text_reactive | async) ?? ''" name="Оферта">
      <div
        class="agreement__text long-text"
        [innerHTML]="'agreement.content' | var_text_reactive | async | safeHtml"
      ></div>
      <button footer type="button" class="button full" (click)="sheet.close()">
        {{ 'global.closeLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgreementPage {
  protected readonly sheet = injectSheet();
}
