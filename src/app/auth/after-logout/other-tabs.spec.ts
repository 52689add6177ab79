import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { OfflinePageHold } from '../../core/network';
import { SettingsService } from '../../core/storage';
import { followLogout } from './other-tabs';

const shortly = () => new Promise((resolve) => setTimeout(resolve, 20));

it('a tab whose buyer has logged out in another one starts anew only when the outcome of an order has been read', async () => {
  let isOther = true;
  const mainWithReload = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: AuthService, useValue: { isLogged: () => true } },
      { provide: NavService, useValue: { mainWithReload } },
      { provide: SettingsService, useValue: { catchUp: async () => isOther && !(isOther = false) } },
    ],
  });
  TestBed.runInInjectionContext(followLogout);
  let read = () => {};
  const hold = TestBed.inject(OfflinePageHold);
  void hold.during(() => new Promise<void>((resolve) => (read = resolve)));
  dispatchEvent(new Event('focus'));
  await shortly();
  expect(mainWithReload).not.toHaveBeenCalled();
  read();
  await shortly();
  expect(mainWithReload).toHaveBeenCalledOnce();
});
