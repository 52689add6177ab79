import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';
import { SkeletonAutoThemeDirective } from '../skeleton-theme';

/** The main page while it loads: the balance and two sliders. */
@Component({
  selector: 'app-main-page-skeleton',
  imports: [IonSkeletonText, SkeletonAutoThemeDirective],
  template: `
    <div appSkeletonAutoTheme [isMainPage]="true">
      <ion-skeleton-text class="balance" [animated]="true" />
      <ion-skeleton-text class="title-bar" [animated]="true" />
      <div class="slides-row list">
        @for (slide of [1, 2, 3]; track slide) {
          <ion-skeleton-text class="slide picture" [animated]="true" />
        }
      </div>
      <ion-skeleton-text class="title-bar" [animated]="true" />
      <div class="slides-row list">
        @for (slide of [1, 2]; track slide) {
          <ion-skeleton-text class="large-slide picture" [animated]="true" />
        }
      </div>
    </div>
  `,
  styles: `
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
