import { ChangeDetectionStrategy, Component } from '@angular/core';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** The main page while it loads: the balance and two sliders. Plain elements, which cost the start less than the kit's. */
@Component({
  selector: 'app-main-page-skeleton',
  imports: [SkeletonAutoThemeDirective],
  template: `
    <div appSkeletonAutoTheme [isMainPage]="true">
      <div class="bone balance"></div>
      <div class="bone title-bar"></div>
      <div class="slides-row list">
        @for (slide of [1, 2, 3]; track slide) {
          <div class="bone slide picture"></div>
        }
      </div>
      <div class="bone title-bar"></div>
      <div class="slides-row list">
        @for (slide of [1, 2]; track slide) {
          <div class="bone large-slide picture"></div>
        }
      </div>
    </div>
  `,
  styles: `
    .bone {
      border-radius: var(--r1);
    }
    .picture {
      --c: var(--ground, var(--ground-1));
    }
    .balance {
      height: 150px;
    }
    .title-bar {
      width: 40%;
      height: 15px;
      margin: var(--s8) 0 var(--s3);
    }
    .slides-row {
      display: flex;
      justify-content: space-between;
    }
    .slide {
      width: 30%;
      height: 120px;
    }
    .large-slide {
      width: 47%;
      height: 200px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MainPageSkeletonComponent {}
