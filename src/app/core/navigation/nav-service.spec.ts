import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideKit } from '../kit';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { WidgetPopups } from '../widget-popups/widget-popups';
import { NavService } from './nav-service';

@Component({ template: '' })
class Page {}

describe('NavService', () => {
  const window = { open: vi.fn(), location: { href: 'start' } };
  const tab = { opener: window };
  let isNative: boolean;
  let nav: NavService;

  beforeEach(() => {
    isNative = false;
    window.open.mockReset().mockReturnValue(tab);
    window.location.href = 'start';
    TestBed.configureTestingModule({
      providers: [
        provideKit(),
        provideRouter([{ path: '**', component: Page }]),
        { provide: GlobalWindow, useValue: window },
        { provide: WidgetPopups, useValue: {} },
        { provide: PlatformService, useValue: { isNativePlatform: () => isNative } },
      ],
    });
    nav = TestBed.inject(NavService);
  });
  afterEach(() => vi.restoreAllMocks());

  it.each<[string, (nav: NavService) => unknown]>([
    ['/main', (nav) => nav.main()],
    ['/content/list/7', (nav) => nav.contentList('7')],
    ['/profile/view', (nav) => nav.profileView()],
    ['/profile/view#info', (nav) => nav.profileEdit()],
    ['/profile/view?isEditProfile=true#cards', (nav) => nav.profileEditAndScrollBottom('cards', true)],
    ['/sale_point/list?openList=false', (nav) => nav.salePointList()],
    ['/shop/category-list?isScrollToCategory=false', (nav) => nav.shop()],
    ['/shop/category-list?isScrollToCategory=true&categoryId=5', (nav) => nav.shopCategoryList('5')],
    ['/social/earn_bonus_item/vk/3', (nav) => nav.socialEarnBonusItem('vk', '3')],
  ])('goes to %s', async (url, go) => {
    await go(nav);
    expect(TestBed.inject(Router).url).toBe(url);
  });

  it('opens an address outside the app, and none that could run code', async () => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    await nav.externalUrl('https://cafe.example');
    await nav.externalUrl('cafe.example/cakes');
    await nav.externalUrl('java\nscript:alert(1)');
    nav.urlWithReload('javascript:alert(1)');
    expect(window.open.mock.calls).toEqual([
      ['https://cafe.example', '_blank'],
      ['https://cafe.example/cakes', '_blank'],
    ]);
    expect(tab.opener).toBeNull();
    expect(window.location.href).toBe('start');
    expect(warn).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['https://cafe.example', 1, 'when the browser opens no tab any more'],
    ['tel:+74950000000', 0, 'for a call, whose tab would stay empty'],
  ])('leads the page itself to %s, %i tab tried: %s', async (address, tabs) => {
    window.open.mockReturnValue(null);
    await nav.externalUrl(address);
    expect([window.location.href, window.open.mock.calls.length]).toEqual([address, tabs]);
  });

  it('stays where it is when the phone refuses an address', async () => {
    isNative = true;
    const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    // in a browser the launcher's plugin opens a window
    vi.spyOn(globalThis, 'open').mockImplementation(() => {
      throw new Error('no app for it');
    });
    await nav.externalUrl('taxi:1');
    expect(log).toHaveBeenCalledOnce();
  });
});
