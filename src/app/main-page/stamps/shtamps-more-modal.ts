import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { injectSheet } from '../../core/modals';
import { OrgService } from '../../core/organisation';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SheetComponent } from '../../ui/sheet';
import { KvrDefaultShtampsMoreModalComponent } from './kvr-default-shtamps-more-modal-component';
import { KvrZurrowShtampsMoreModalComponent } from './kvr-zurrow-shtamps-more-modal-component';
import type { ShtampsSalePointGroup } from './shtamps-sale-point-group';

/** What the guest has collected at each sale point, and the rules of the promotions. */
@trackVisit('shtamps-more-modal')
@Component({
  selector: 'shtamps-more-modal',
  imports: [
    KvrDefaultShtampsMoreModalComponent,
    KvrZurrowShtampsMoreModalComponent,
    SheetComponent,
    VarTextPipe,
  ],
  template: `
    <app-sheet [name]="title()">
      @if (org.isZurrow) {
        <kvr-zurrow-shtamps-more-modal [title]="title()" [data]="data()" />
      } @else {
        <kvr-default-shtamps-more-modal [title]="title()" [data]="data()" />
      }
      <button footer type="button" class="button full" (click)="closeModal()">
        {{ 'global.closeLabel' | var_text }}
      </button>
    </app-sheet>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ShtampsMoreModal {
  readonly title = input('');
  readonly data = input<ShtampsSalePointGroup[]>([]);

  private readonly sheet = injectSheet();
  protected readonly org = inject(OrgService);

  closeModal(): Promise<void> {
    return this.sheet.close();
  }
}
