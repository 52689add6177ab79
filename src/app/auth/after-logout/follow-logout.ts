import { DOCUMENT, inject, Injector } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';
import { AuthService } from '../../core/identity';
import { MainPageUpdateStateService } from '../../core/main-page';
import { NavService } from '../../core/navigation';
import { ConnectionSigns, OrderUnderWay } from '../../core/network';
import { SettingsService } from '../../core/storage';

/**
 * The browser's other tabs still show the phone and the balance of a buyer who has logged out in one of them. Such a tab
 * starts anew when the guest turns to it, but takes away no order whose outcome they have yet to read.
 */
export function followLogout(): void {
  const page = inject(DOCUMENT);
  const auth = inject(AuthService);
  const nav = inject(NavService);
  const settings = inject(SettingsService);
  const mainPage = inject(MainPageUpdateStateService);
  const signs = inject(ConnectionSigns);
  const isOrdering$ = toObservable(inject(OrderUnderWay).isOn, { injector: inject(Injector) });

  const look = async () => {
    if (page.hidden || !(await settings.catchUp('session')) || !auth.isLogged()) return;
    await firstValueFrom(isOrdering$.pipe(filter((isOrdering) => !isOrdering)));
    mainPage.updateMainPageEvent$.next(); // on a poor line the buyer's balance would stay until the new start
    await signs.network(); // without one the browser would show its own error page
    await nav.mainWithReload();
  };
  page.addEventListener('visibilitychange', () => void look());
  page.defaultView?.addEventListener('focus', () => void look());
}
