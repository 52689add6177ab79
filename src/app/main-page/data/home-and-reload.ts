import { inject } from '@angular/core';
import { NavigationActionCode } from '../../core/platform';
import { type ActionHandler, NavigationActionService } from '../../shell/actions';
import { MainPageStateService } from './main-page-state-service';

/** What the server's action "home_and_reload" does. */
export const goHomeAndReload: ActionHandler = () => {
  inject(NavigationActionService).doAction({ action: NavigationActionCode.HOME });
  inject(MainPageStateService).fetchMainPageWithReload();
};
