import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { NavService } from '../../core/navigation';
import { AppStateService } from '../../core/store';
import { hideSplashScreen, showSplashScreen } from '../splash/splash-screen';

/**
 * On Android the app starts with this page. From here the splash screen is shown once more, and stays until the main
 * page is there.
 */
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
