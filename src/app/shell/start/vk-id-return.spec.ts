import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { of } from 'rxjs';
import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { GlobalWindow, PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { NavigationActionService } from '../actions';
import { DeepLinkService } from '../deep-links/deep-link-service';
import { CityAtStart } from './city-at-start';
import { FIRST_SCREEN } from './first-screen';
import { VkIdReturn } from './vk-id-return';

const RETURNED = 'type=code_v2&code=c&state=s&device_id=d';

describe('a guest who comes back from VK ID to the address of a table', () => {
  const doAction = vi.fn();
  const openModal = vi.fn();

  async function comeBack(options: {
    isLogged?: boolean;
    settings?: () => Promise<object>;
    isTableFirst?: boolean;
  }) {
    const { isLogged = false, settings = async () => ({ login_vk_enabled: true }), isTableFirst } = options;
    history.replaceState(null, '', `/?qr-url-desk=7#/main?${RETURNED}`);
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { routerState: { root: { queryParamMap: of(new Map()) } } } },
        { provide: NavigationActionService, useValue: { doAction } },
        { provide: NavService, useValue: { openModal } },
        { provide: CityAtStart, useValue: { settled: async () => undefined } },
        { provide: ModalCtrlService, useValue: { getOpenModals: () => [] } },
        { provide: PlatformService, useValue: { isWeb: true } },
        { provide: AuthService, useValue: { isLogged: signal(isLogged) } },
        { provide: ApiService, useValue: { getLoginSettings: settings } },
        { provide: FIRST_SCREEN, useValue: Promise.resolve() },
        { provide: GlobalWindow, useValue: window },
      ],
    });
    const steps = [
      async () => TestBed.inject(DeepLinkService).listen(),
      () => TestBed.inject(VkIdReturn).checkVKIdPayload(),
    ];
    for (const step of isTableFirst ? steps : steps.reverse()) {
      await step();
      await new Promise((resolve) => setTimeout(resolve));
    }
  }

  beforeEach(() => vi.resetAllMocks());
  afterEach(() => history.replaceState(null, '', '/'));

  const off = async () => ({ login_vk_enabled: false });
  it.each([
    ['logged in already, table first', { isLogged: true, isTableFirst: true }],
    ['logged in already, table last', { isLogged: true }],
    ['the login switched off, table first', { settings: off, isTableFirst: true }],
    ['the login switched off, table last', { settings: off }],
  ])('sits down at once when no login will follow: %s', async (_, options) => {
    await comeBack(options);
    expect(openModal).not.toHaveBeenCalled();
    expect(doAction).toHaveBeenCalledOnce();
    expect(location.href).toMatch(/\/\?qr-url-desk=7#\/main$/);
  });

  it('sits down after the login, also when the server does not say whether it is on', async () => {
    openModal.mockImplementation(async () => {
      expect(doAction).not.toHaveBeenCalled();
      return true;
    });
    await comeBack({ isTableFirst: true, settings: () => Promise.reject(new Error('no connection')) });
    expect(openModal).toHaveBeenCalledOnce();
    expect(doAction).toHaveBeenCalledOnce();
    expect(location.hash).toBe('#/main');
  });
});
