import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { StateFacade } from '../state-facade';
import { AppActions, AppState } from './app-state';

/** When the splash screen goes, and whether the main page has been there. */
@Injectable({ providedIn: 'root' })
export class AppLoadingStateService extends StateFacade<AppState> {
  constructor() {
    super(AppState);
  }

  setSplashScreenState(show: boolean): void {
    void this.dispatch(new AppActions.SetSplashScreen(show));
  }

  splashScreenState(): Observable<boolean> {
    return this.get$('splashScreen');
  }

  get isCovered(): boolean {
    return this.get('splashScreen');
  }

  setMainPageLoadedState(): void {
    void this.dispatch(new AppActions.SetMainPageLoaded());
  }

  hasMainPageLoaded(): Observable<boolean> {
    return this.get$('hasMainPageLoaded');
  }
}
