import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { LateBlockComponent } from '../../core/areas';
import { OrgService } from '../../core/organisation';
import type { CommonShtampsBlock } from '../data';

/** The brand's look of the stamp card. Only the one that is shown is loaded. */
@Component({
  selector: 'redesigned-block-shtamps',
  imports: [LateBlockComponent],
  template: `
    @if (org.isZurrow) {
      <app-late-block [code]="zurrow" [inputs]="{ block: block(), isFromMain: isFromMain() }">
        <div class="place"></div>
      </app-late-block>
    } @else if (org.isOlvast) {
      <app-late-block [code]="olvast" [inputs]="{ block: block() }">
        <div class="place"></div>
      </app-late-block>
    } @else {
      <app-late-block [code]="standard" [inputs]="{ block: block(), isFromMain: isFromMain() }">
        <div class="place"></div>
      </app-late-block>
    }
  `,
  styles: `
    /* so that what stands below does not jump */
    .place {
      height: 176px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RedesignedBlockShtampsComponent {
  readonly block = input.required<CommonShtampsBlock>();
  readonly isFromMain = input(false);
  protected readonly org = inject(OrgService);

  protected readonly zurrow = () =>
    import('./kvr-zurrow-redesigned-block-shtamps-component').then(
      (m) => m.KvrZurrowRedesignedBlockShtampsComponent,
    );
  protected readonly olvast = () =>
    import('./kvr-olvast-block-shtamps-component').then((m) => m.KvrOlvastBlockShtampsComponent);
  protected readonly standard = () =>
    import('./kvr-default-redesigned-block-shtamps-component').then(
      (m) => m.KvrDefaultRedesignedBlockShtampsComponent,
    );
}
