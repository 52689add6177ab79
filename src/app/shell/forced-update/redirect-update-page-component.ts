import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import type { ViewDidEnter } from '@ionic/angular';
import { MenuController } from '../../core/kit';
import { SafeHtmlPipe } from '../../core/html';
import { ModalCtrlService } from '../../core/modals';
import { NavigationActionCode, PlatformService } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { NavigationActionService } from '../actions';
import { appStorePage, googlePlayPage } from '../app-stores';
import { VersionCheck } from '../start/version-check';

/** An app that is too old for the server offers nothing but its update. */
@Component({
  selector: 'app-redirect-update-page',
  imports: [IonContent, SafeHtmlPipe, VarTextPipe],
  host: { class: 'plain-page' },
  template: `
    <ion-content>
      <main>
        <span class="warning" aria-hidden="true">⚠️</span>
        <h1 [innerHTML]="'updatePage.title' | var_text | safeHtml"></h1>
        <p [innerHTML]="'updatePage.text' | var_text | safeHtml"></p>
        <button class="button main" type="button" (click)="goToStore()">
          {{ 'global.installLabel' | var_text }}
        </button>
      </main>
    </ion-content>
  `,
  styleUrl: '../plain-page/plain-page.css',
  styles: `
    .warning {
      margin-bottom: var(--s5);
      font-size: 64px;
      line-height: 1.2;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RedirectUpdatePageComponent implements ViewDidEnter {
  private readonly platform = inject(PlatformService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly actions = inject(NavigationActionService);
  private readonly menu = inject(MenuController);

  constructor() {
    inject(IonRouterOutlet).swipeGesture = false; // there is no way back
    // From now on no sheet may cover this page, neither one that the start opens nor one that the guest has asked for
    // before.
    if (inject(VersionCheck).isOutdated()) inject(ModalCtrlService).keepAway();
  }

  ionViewDidEnter(): void {
    void this.menu.swipeGesture(false);
  }

  goToStore(): void {
    const address = this.platform.isIos
      ? appStorePage(this.settings.apple_store_id)
      : googlePlayPage(this.settings.google_play_id);
    if (address) this.actions.doAction({ action: NavigationActionCode.URL_EXTERNAL, action_param: address });
  }
}
