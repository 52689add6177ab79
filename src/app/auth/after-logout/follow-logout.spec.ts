import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/identity';
import { MainPageUpdateStateService } from '../../core/main-page';
import { NavService } from '../../core/navigation';
import { ConnectionSigns, OrderUnderWay } from '../../core/network';
import { SettingsService } from '../../core/storage';
import { followLogout } from './follow-logout';

const shortly = () => new Promise((resolve) => setTimeout(resolve, 20));

it('a tab whose buyer has logged out in another one hides them after an order, and starts anew with a network', async () => {
  let isOther = true;
  const mainWithReload = vi.fn();
  const hide = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthService, useValue: { isLogged: () => true } },
      { provide: NavService, useValue: { mainWithReload } },
      { provide: SettingsService, useValue: { catchUp: async () => isOther && !(isOther = false) } },
    ],
  });
  TestBed.runInInjectionContext(followLogout);
  TestBed.inject(MainPageUpdateStateService).updateMainPageEvent$.subscribe(hide);
  const { isDeviceOffline$ } = TestBed.inject(ConnectionSigns);
  isDeviceOffline$.next(true);
  let read = () => {};
  const order = TestBed.inject(OrderUnderWay);
  void order.during(() => new Promise<void>((resolve) => (read = resolve)));
  dispatchEvent(new Event('focus'));
  await shortly();
  expect(hide).not.toHaveBeenCalled();
  read();
  await shortly();
  expect(hide).toHaveBeenCalledOnce();
  expect(mainWithReload).not.toHaveBeenCalled();
  isDeviceOffline$.next(false);
  await shortly();
  expect(mainWithReload).toHaveBeenCalledOnce();
});
