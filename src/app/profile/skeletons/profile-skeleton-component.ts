/*
 * Draws grey placeholders for the profile: a fixed head with two text lines and a round button,
 * then rows of tiles whose number and sizes come from the injected `PROFILE_LOOK`. It has no
 * inputs and loads nothing itself.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SkeletonAutoThemeDirective } from '../../ui/skeleton-theme';
import { PROFILE_LOOK } from '../look/profile-look';

/** The shape of the whole profile, until the buyer's record has come. */
@Component({
  selector: 'app-default-skeleton, app-zurrow-skeleton, app-celvaro-skeleton',
  imports: [SkeletonAutoThemeDirective],
  template: `
    <div appSkeletonAutoTheme role="progressbar" aria-label="Загрузка">
      <div class="row bare">
        <span class="mid">
          <span class="bone" style="width: 60%; height: 32px"></span>
          <span class="bone" style="width: 40%; height: 20px"></span>
        </span>
        <span class="bone icon-button" style="border-radius: var(--pill)"></span>
      </div>
      @for (row of rows; track $index) {
        <div class="tiles">
          @for (width of row.widths; track $index) {
            <span class="bone" [style.width.%]="width" [style.height.px]="row.height"></span>
          }
        </div>
      }
    </div>
  `,
  styles: `
    .row {
      margin-bottom: var(--s5);
    }
    .tiles {
      display: flex;
      gap: var(--s3);
      margin-top: var(--s3);
    }
    .tiles .bone {
      border-radius: var(--r3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfileSkeletonComponent {
  /**
   * Read once, when the component is built. Widths are percentages and the height is in pixels,
   * shared by the whole row: widths of 50 and 50 with height 90 give two tiles side by side, each
   * 90px high.
   */
  protected readonly rows = inject(PROFILE_LOOK).skeleton.rows;
}
