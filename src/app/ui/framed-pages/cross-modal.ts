import { ChangeDetectionStrategy, Component, DestroyRef, inject, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { AlertService } from '../../core/alerts';
import { injectSheet } from '../../core/modals';
import { ApiService } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { SafePipe } from '../links';

/** A page that the server makes for the user who is logged in, at a new address each time. */
@trackVisit('cross-modal')
@Component({
  selector: 'cross-modal',
  imports: [IonContent, IonHeader, SafePipe, VarTextPipe],
  template: `
    @let title = 'cross.header.title' | var_text;
    <ion-header class="ion-no-border">
      <div class="bar">
        <h1 class="cut">{{ title }}</h1>
        <button type="button" class="button text" (click)="sheet.close()">
          {{ 'global.closeLabel' | var_text }}
        </button>
      </div>
    </ion-header>
    <ion-content>
      @if (url()) {
        <iframe class="iframe" [title]="title" [src]="url() | safe"></iframe>
      }
    </ion-content>
  `,
  styleUrl: './framed-pages.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CrossModal implements OnInit {
  protected readonly sheet = injectSheet();
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly url = signal('');

  ngOnInit(): void {
    void this.start();
  }

  private async start(): Promise<void> {
    try {
      const { url } = await this.api.getCrossUrl();
      if (!url) throw new Error('The reply has no address');
      this.url.set(url);
    } catch (error) {
      if (!this.destroyRef.destroyed) await this.alerts.error(error);
    }
  }
}
