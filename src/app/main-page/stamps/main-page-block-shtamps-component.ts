import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { MetricaIdDirective } from '../../shell/analytics';
import type { CommonShtampsBlock } from '../data';
import { RedesignedBlockShtampsComponent } from './redesigned-block-shtamps-component';

/** All stamp promotions of a page in one card. Any tap in it is reported. */
@Component({
  selector: 'main-page-block-shtamps',
  imports: [MetricaIdDirective, RedesignedBlockShtampsComponent],
  template: `
    <redesigned-block-shtamps
      [appMetricaId]="block().element_code"
      [block]="block()"
      [isFromMain]="isFromMain()"
    />
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageBlockShtampsComponent {
  readonly block = input.required<CommonShtampsBlock>();
  /** The card floats above the page, and keeps its distance from the edges. */
  readonly isFromMain = input(false);
}
