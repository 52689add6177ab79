import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { NavService } from '../../core/navigation';
import { AppStateService } from '../../core/store';
import { hideSplashScreen, showSplashScreen } from '../splash/splash-screen';

/** Android starts through this page: only from a page can its splash screen be renewed, to stay until the main page. */
@Component({
  selector: 'app-default-stub-page',
  template: '',
  styles: `
    :host {
      background: #524e4e;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DefaultStubPageComponent implements ViewWillEnter {
  private readonly appState = inject(AppStateService);
  private readonly nav = inject(NavService);

  ionViewWillEnter(): void {
    hideSplashScreen();
    showSplashScreen();
    this.appState.setReadyToLoadState();
    void this.nav.main();
  }
}
