/*
 * Draws placeholders for the chosen section, with the failure notice above them. The chosen tab
 * comes from `ProfileSectionsService`, the look decides whether that tab is drawn, and `SHAPES`
 * gives the heights. Since `SHAPES` is a record over `ProfileTab`, a new tab does not compile
 * until it has a shape.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import type { ProfileTab } from '../../core/platform';
import { SkeletonAutoThemeDirective } from '../../ui/skeleton-theme';
import { PROFILE_LOOK } from '../look/profile-look';
import { ProfileSectionsService } from '../page/profile-sections-service';
import { SectionFailureComponent } from './section-failure-component';

/** The heights of a section's layers, and whether a switch stands above them or a button below. */
const SHAPES: Record<ProfileTab, { layers: number[]; hasSwitch?: boolean }> = {
  info: { layers: [66, 60, 60, 60, 64, 66] },
  addresses: { layers: [68, 68, 68] },
  cards: { layers: [68, 68, 68] },
  history: { layers: [160, 94], hasSwitch: true },
};

/** The shape of the open section while it loads. After a failure it stands still, under the reason. */
@Component({
  selector: 'app-default-skeleton-content, app-zurrow-skeleton-content, app-celvaro-skeleton-content',
  imports: [SectionFailureComponent, SkeletonAutoThemeDirective],
  template: `
    <app-section-failure />
    @if (shape(); as shape) {
      <div class="shape" appSkeletonAutoTheme aria-hidden="true" [class.still]="sections.failure()">
        <div class="layers">
          @for (height of shape.layers; track $index) {
            <span class="bone" [style.height.px]="height"></span>
          }
        </div>
        <span class="bone pill" [class.above]="shape.hasSwitch"></span>
      </div>
    }
  `,
  styles: `
    .shape {
      display: grid;
      gap: var(--s3);
    }
    .pill {
      height: 54px;
      border-radius: var(--pill);
    }
    .above {
      order: -1;
    }
    .still .bone::after {
      content: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SectionSkeletonComponent {
  private readonly drawn = inject(PROFILE_LOOK).skeleton.sections;
  protected readonly sections = inject(ProfileSectionsService);
  /**
   * Follows the chosen tab. For `history` it gives layers of 160 and 94 pixels, and `hasSwitch`
   * moves the pill above them by its negative `order`.
   */
  protected readonly shape = computed(() => {
    const tab = this.sections.chosen();
    // Undefined when no tab is chosen or the look leaves it out. The bones then disappear, but the
    // failure notice stays, as it stands outside that condition.
    return tab && this.drawn.includes(tab) ? SHAPES[tab] : undefined;
  });
}
