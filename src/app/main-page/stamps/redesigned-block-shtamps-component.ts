import { ChangeDetectionStrategy, Component, computed, inject, input, type Type } from '@angular/core';
import { LateBlockComponent } from '../../core/areas';
import { OrgService } from '../../core/organisation';
import type { CommonShtampsBlock } from '../data';

/** The brand's look of the stamp card. Only the one that is shown is loaded. */
@Component({
  selector: 'redesigned-block-shtamps',
  imports: [LateBlockComponent],
  template: `
    <app-late-block [code]="card" [inputs]="inputs()">
      <div class="place"></div>
    </app-late-block>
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
  private readonly org = inject(OrgService);

  protected readonly inputs = computed(() => {
    const block = this.block();
    return this.org.isOlvast ? { block } : { block, isFromMain: this.isFromMain() };
  });

  protected readonly card = (): Promise<Type<unknown>> => {
    if (this.org.isZurrow)
      return import('./kvr-zurrow-redesigned-block-shtamps-component').then(
        (m) => m.KvrZurrowRedesignedBlockShtampsComponent,
      );
    if (this.org.isOlvast)
      return import('./kvr-olvast-block-shtamps-component').then((m) => m.KvrOlvastBlockShtampsComponent);
    return import('./kvr-default-redesigned-block-shtamps-component').then(
      (m) => m.KvrDefaultRedesignedBlockShtampsComponent,
    );
  };
}
