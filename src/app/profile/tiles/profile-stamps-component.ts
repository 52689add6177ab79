import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { findCommonShtampBlock } from '../../main-page/data';
import { MainPageBlockShtampsComponent } from '../../main-page/stamps';
import { ProfileStateService } from '../page/profile-state-service';

/** The stamp cards of the main page, where the brand has any. */
@Component({
  selector: 'app-profile-stamps',
  imports: [MainPageBlockShtampsComponent],
  template: `
    @if (shtamps(); as block) {
      <main-page-block-shtamps id="main-page-block-shtamps" [block]="block" />
    }
  `,
  styles: `
    main-page-block-shtamps {
      display: block;
      margin-top: var(--s3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileStampsComponent {
  private readonly state = inject(ProfileStateService);
  protected readonly shtamps = computed(() => findCommonShtampBlock(this.state.mainPageData.blocks));
}
