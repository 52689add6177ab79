import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { OrgService } from '../../core/organisation';
import type { CommonShtampsBlock } from '../data';
import { KvrDefaultRedesignedBlockShtampsComponent } from './kvr-default-redesigned-block-shtamps-component';
import { KvrOlvastBlockShtampsComponent } from './kvr-olvast-block-shtamps-component';
import { KvrZurrowRedesignedBlockShtampsComponent } from './kvr-zurrow-redesigned-block-shtamps-component';

/** The brand's look of the stamp card. Only the one that is shown is loaded. */
@Component({
  selector: 'redesigned-block-shtamps',
  imports: [
    KvrDefaultRedesignedBlockShtampsComponent,
    KvrOlvastBlockShtampsComponent,
    KvrZurrowRedesignedBlockShtampsComponent,
  ],
  template: `
    @if (org.isZurrow) {
      @defer (on immediate) {
        <kvr-zurrow-redesigned-block-shtamps [block]="block()" [isFromMain]="isFromMain()" />
      } @placeholder {
        <div class="place"></div>
      }
    } @else if (org.isOlvast) {
      @defer (on immediate) {
        <kvr-olvast-block-shtamps [block]="block()" />
      } @placeholder {
        <div class="place"></div>
      }
    } @else {
      @defer (on immediate) {
        <kvr-default-redesigned-block-shtamps [block]="block()" [isFromMain]="isFromMain()" />
      } @placeholder {
        <div class="place"></div>
      }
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
}
