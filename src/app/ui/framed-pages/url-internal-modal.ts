import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { injectSheet } from '../../core/modals';
import { trackVisit } from '../../shell/events';
import { SafePipe } from '../links';
import { PdfViewComponent } from '../pdf-view';

/** A page or document of another site, shown without leaving the app. */
@trackVisit('url-internal-modal')
@Component({
  selector: 'url-internal',
  imports: [IonContent, IonHeader, PdfViewComponent, SafePipe],
  template: `
    <ion-header class="ion-no-border">
      <div class="bar">
        <button type="button" class="icon-button" aria-label="Назад" (click)="sheet.close()">
          <i class="app-icon-back" style="--size: 26px" aria-hidden="true"></i>
        </button>
        <h1 class="cut">{{ title() }}</h1>
      </div>
    </ion-header>
    <ion-content>
      @if (isPdf()) {
        <app-pdf-view class="pdf-viewer" [address]="url()" />
      } @else if (url()) {
        <iframe class="iframe" [title]="title() || url()" [src]="url() | safe"></iframe>
      }
    </ion-content>
  `,
  styleUrl: './framed-pages.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UrlInternalModal {
  readonly title = input('');
  readonly url = input('');

  protected readonly sheet = injectSheet();
  protected readonly isPdf = computed(() => this.url().toLowerCase().includes('.pdf'));
}
