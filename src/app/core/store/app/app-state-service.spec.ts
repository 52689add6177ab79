import { TestBed } from '@angular/core/testing';
import { NavService } from '../../navigation/nav-service';
import { GlobalWindow } from '../../platform/global-window';
import { PlatformService } from '../../platform/platform-service';
import { LoadingStatus } from '../../platform/status';
import { MobileStorageManager } from '../../storage/mobile-storage-manager';
import { AppStateService } from './app-state-service';

const organization = (id: string) => ({ id, name: id, countryCode: id.toUpperCase() });

/** Starts the app with the organisations that the page lists and the one that the last run chose. */
async function start(options: { listed: string[]; chosen?: string; isAndroid?: boolean; page?: object }) {
  const { listed, chosen, isAndroid = false } = options;
  const page = {
    ORGANIZATION_ID: 'ru',
    ORGANIZATIONS: JSON.stringify(listed.map(organization)),
    ...options.page,
  };
  const nav = { navigateRoot: vi.fn(async () => true), setCountry: vi.fn(async () => true) };
  const stored = {
    load: async () => void (chosen && (await service.setOrganizationId(chosen))),
    clear: vi.fn(async () => undefined),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: GlobalWindow, useValue: page },
      { provide: NavService, useValue: nav },
      { provide: PlatformService, useValue: { isAndroid } },
      { provide: MobileStorageManager, useValue: stored },
    ],
  });
  const service = TestBed.inject(AppStateService);
  let status: LoadingStatus = LoadingStatus.NotReady;
  service.loadingStatus().subscribe((value) => (status = value));
  await service.init();
  await new Promise((resolve) => setTimeout(resolve)); // the choice of the country opens a turn later
  return { service, page, nav, stored, status };
}

describe('AppStateService at the start', () => {
  it('goes on with the organisation of the last run', async () => {
    const { page, status, nav } = await start({ listed: ['ru', 'kz'], chosen: 'kz' });
    expect(page.ORGANIZATION_ID).toBe('kz');
    expect(status).toBe(LoadingStatus.ReadyToLoad);
    expect(nav.setCountry).not.toHaveBeenCalled();
  });

  it('passes through the stub page on Android, which reports ready itself', async () => {
    const { status, nav } = await start({ listed: ['ru'], chosen: 'ru', isAndroid: true });
    expect(nav.navigateRoot).toHaveBeenCalledWith('/stub', { animated: false });
    expect(status).toBe(LoadingStatus.NotReady);
  });

  it('forgets an organisation that is no longer listed and takes the only one that is', async () => {
    const { service, stored, status } = await start({ listed: ['ru'], chosen: 'by' });
    expect(stored.clear).toHaveBeenCalledOnce();
    expect(service.getOrganizationId()).toBe('ru');
    expect(status).toBe(LoadingStatus.ReadyToLoad);
  });

  it.each([
    ['several are listed', { listed: ['ru', 'kz', 'by'] }],
    ['none is listed', { listed: [] }],
    ['the list cannot be read', { listed: [], page: { ORGANIZATIONS: '[{' } }],
  ])('lets the guest choose when %s', async (_, options) => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const { service, stored, nav, status } = await start(options);
    expect(nav.setCountry).toHaveBeenCalledOnce();
    expect(stored.clear).not.toHaveBeenCalled();
    expect(status).toBe(LoadingStatus.NotReady);

    let listed: string[] = [];
    service.organizations().subscribe((all) => (listed = all.map(({ id }) => id)));
    expect(listed).toEqual(options.listed);
  });
});
