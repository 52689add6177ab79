import { TestBed } from '@angular/core/testing';
import { MenuController } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { PlatformService } from '../../core/platform';
import { ApiHelperService, ApiService, type MenuItem } from '../../core/server';
import { StorageService } from '../../core/storage';
import { OrderStateService, StyleStateService } from '../../core/store';
import { holdClock, renderPage } from '../../../testing';
import { NavigationActionService } from '../actions';
import { MetricaService } from '../analytics';
import { BottomMenuComponent } from './bottom-menu-component';
import { LeftMenuComponent } from './left-menu-component';
import { MainMenuService } from './main-menu-service';
import { NavigationStateService } from './navigation-state-service';
import { WaiterBottomMenuService } from './waiter-bottom-menu-service';

const item = (action: string, rest: Partial<MenuItem> = {}): MenuItem => ({ action, title: action, ...rest });
const texts = (root: HTMLElement, selector: string) =>
  [...root.querySelectorAll(selector)].map((element) => element.textContent?.trim());

const report = vi.fn();
const METRICA = { provide: MetricaService, useValue: { event: report } };

afterEach(() => vi.restoreAllMocks());

describe('loading the menus', () => {
  const reply = { side_menu: [item('catalog', { icon: 'cart' })], bottom_menu: [] };
  const mainMenu = vi.fn();
  const storedReply = vi.fn();
  let stored: Record<string, unknown>;

  function menuService(platform = {}) {
    TestBed.configureTestingModule({
      providers: [
        { provide: ApiService, useValue: { mainMenu } },
        { provide: ApiHelperService, useValue: { stored: storedReply } },
        { provide: PlatformService, useValue: platform },
        {
          provide: StorageService,
          useValue: {
            get: async (key: string) => ({ value: stored[key] ?? null }),
            set: async (key: string, value: string) => void (stored[key] = value),
          },
        },
      ],
    });
    return TestBed.inject(MainMenuService);
  }

  beforeEach(() => {
    stored = {};
    mainMenu.mockReset().mockResolvedValue(reply);
  });

  it('asks for the given city, then for the remembered one', async () => {
    const service = menuService();
    await service.callApiMainMenu();
    await service.callApiMainMenu('5', true);
    await service.callApiMainMenu();
    expect(mainMenu.mock.calls).toEqual([
      [{}, false],
      [{ city_id: '5' }, true],
      [{ city_id: '5' }, false],
    ]);
    stored['cityId'] = true;
    await service.callApiMainMenu();
    expect(mainMenu).toHaveBeenLastCalledWith({}, false);
  });

  it('keeps the menus of the newest city when an older reply comes late', async () => {
    const service = menuService();
    let answerLate!: (value: object) => void;
    mainMenu.mockReturnValueOnce(new Promise((resolve) => (answerLate = resolve)));
    const late = service.callApiMainMenu('1');
    await service.callApiMainMenu('2');
    answerLate({ side_menu: [item('old')], bottom_menu: [] });
    await late;
    expect(TestBed.inject(NavigationStateService).leftMenuItems).toMatchObject([
      { action: 'catalog', class: 'app-icon-shop-cart' },
    ]);
  });

  it('shows the stored menus after a lost answer, and asks for the last city alone, less and less often', async () => {
    const clock = holdClock('2026-03-01');
    vi.spyOn(console, 'warn').mockReturnValue();
    storedReply.mockResolvedValue({ side_menu: [item('stored')], bottom_menu: [] });
    mainMenu.mockRejectedValue(new Error('no connection'));
    const service = menuService();
    const shown = () => TestBed.inject(NavigationStateService).leftMenuItems.map(({ action }) => action);
    const lost = [service.callApiMainMenu(null, true), service.callApiMainMenu('5', true)];
    for (const call of lost) await expect(call).rejects.toThrow('no connection');
    await clock.pass(10);
    expect(shown()).toEqual(['stored']);

    mainMenu.mockClear();
    await clock.pass(60_000);
    expect(mainMenu.mock.calls).toEqual(Array(4).fill([{ city_id: '5' }, true]));
    mainMenu.mockResolvedValue(reply);
    await clock.pass(60_000);
    expect(shown()).toEqual(['catalog']);
    await clock.pass(600_000);
    expect(mainMenu).toHaveBeenCalledTimes(5);
  });

  it.each([
    ['hides', { isAndroid: true }, ['invite_friend_code']],
    ['shows', { isAndroid: false }, ['invite_friend', 'invite_friend_code']],
  ])('%s the old invitation entry: %o', async (_, platform, actions) => {
    mainMenu.mockResolvedValue({ side_menu: [item('invite_friend'), item('invite_friend_code')] });
    await menuService(platform).callApiMainMenu();
    expect(TestBed.inject(NavigationStateService).leftMenuItems.map(({ action }) => action)).toEqual(actions);
  });
});

describe('bottom menu', () => {
  const doAction = vi.fn();
  const openModal = vi.fn();

  function draw(items: MenuItem[], style = {}) {
    const fixture = renderPage(BottomMenuComponent, {
      inputs: { action: 'home' },
      providers: [
        { provide: NavigationActionService, useValue: { doAction } },
        { provide: ModalCtrlService, useValue: { openModal } },
        METRICA,
      ],
    });
    TestBed.inject(NavigationStateService).setBottomMenuItems(items);
    TestBed.inject(StyleStateService).setStyle(style);
    fixture.detectChanges();
    const root: HTMLElement = fixture.nativeElement;
    return { fixture, root, buttons: [...root.querySelectorAll('button')] };
  }

  beforeEach(() => {
    doAction.mockReset();
    openModal.mockReset();
  });

  it('marks the page that shows it and runs the tapped item', () => {
    const { buttons } = draw([
      item('home'),
      item('catalog', { element_code: 'tab-catalog' }),
      item('content_item', { action_param: '7' }),
    ]);
    expect(buttons.map((button) => button.getAttribute('aria-current'))).toEqual(['page', null, null]);
    buttons[1].click();
    expect(doAction).toHaveBeenCalledWith({ action: 'catalog', action_param: undefined, title: 'catalog' });
    expect(report).toHaveBeenCalledWith('tab-catalog');
    buttons[2].click();
    expect(openModal).toHaveBeenCalledWith('ContentShowModal', { cssClass: 'auto-height' }, { itemId: '7' });
  });

  it.each([
    ['10px', '.x { bottom: 0 } .unusual-icon { color: red } .y { bottom: 0 }'],
    ['auto', '.unusual-icon { bottom: 30px }'],
  ])('stands the last picture in the place of every unusual item, %s above the edge', (bottom, customCss) => {
    const unusual = (name: string) => item(name, { is_unusual_icon: true, unusual_img: `${name}.png` });
    const { root, buttons, fixture } = draw([unusual('home'), item('catalog'), unusual('ident_code')], {
      customCss,
    });
    const pictures = [...root.querySelectorAll('img')];
    expect(pictures.map((picture) => picture.getAttribute('src'))).toEqual([
      'ident_code.png',
      'ident_code.png',
    ]);
    expect(pictures[0].style.bottom).toBe(bottom);
    buttons[0].click();
    expect(doAction).toHaveBeenCalledWith(expect.objectContaining({ action: 'ident_code' }));

    window.dispatchEvent(new Event('keyboardWillShow'));
    fixture.detectChanges();
    expect(root.querySelector('nav')?.hidden).toBe(true);
    window.dispatchEvent(new Event('keyboardDidHide'));
    fixture.detectChanges();
    expect(root.querySelector('nav')?.hidden).toBe(false);
  });

  it('makes way for the keyboard of a browser, and moves nothing under the finger that ends the typing', () => {
    vi.stubGlobal('screen', { height: 800 });
    const { root, fixture } = draw([item('home')]);
    const field = document.body.appendChild(document.createElement('input'));
    const isHidden = () => (fixture.detectChanges(), root.querySelector('nav')!.hidden);
    const isHiddenAt = (height: number) => {
      vi.stubGlobal('innerHeight', height);
      window.dispatchEvent(new Event('resize'));
      return isHidden();
    };
    expect(isHiddenAt(300)).toBe(false); // the phone was turned
    field.focus();
    expect([isHiddenAt(690), isHiddenAt(400)]).toEqual([false, true]);
    field.blur();
    expect([isHidden(), (document.body.click(), isHidden())]).toEqual([true, false]);

    vi.spyOn(TestBed.inject(PlatformService), 'isNativePlatform').mockReturnValue(true);
    window.dispatchEvent(new Event('keyboardWillShow'));
    expect(isHiddenAt(690)).toBe(true); // the app knows it from the phone
    field.remove();
    vi.unstubAllGlobals();
  });

  it('offers the waiter in the place of the profile while the guest sits at a table', () => {
    const { root, fixture, buttons } = draw([item('profile'), item('home')]);
    const labels = () => (fixture.detectChanges(), texts(root, '.bottom-menu-label'));
    const table = TestBed.inject(OrderStateService);
    const watch = TestBed.inject(WaiterBottomMenuService);
    watch.startWatching();
    watch.startWatching();

    table.setDeskNumber('12');
    expect(labels()).toEqual(['Официант', 'home']);
    buttons[0].click();
    expect(doAction).toHaveBeenCalledWith(expect.objectContaining({ action: 'call_waiter' }));
    table.clearRegisteredDesk();
    expect(labels()).toEqual(['profile', 'home']);
  });
});

describe('side menu', () => {
  it('closes before it runs the tapped item, once for a double tap', async () => {
    const done: string[] = [];
    const { nativeElement } = draw(done, item('catalog'));
    nativeElement.querySelector('button').click();
    nativeElement.querySelector('button').click();
    await vi.waitFor(() => expect(done.at(-1)).toBe('catalog'));
    await new Promise((resolve) => setTimeout(resolve));
    expect(done).toEqual(['close left', 'catalog']);
  });

  it('keeps the first logo that a style brings', () => {
    const fixture = draw([], item('catalog'));
    const logo = () => (
      fixture.detectChanges(),
      fixture.nativeElement.querySelector('.side-menu-logo')?.style.backgroundImage
    );
    const style = TestBed.inject(StyleStateService);
    expect(logo()).toBeUndefined();
    style.setStyle({ sideMenuLogoImage: 'https://x.ru/first.png' });
    expect(logo()).toContain('/300x300,fit/https://x.ru/first.png');
    style.setStyle({ sideMenuLogoImage: 'https://x.ru/second.png' });
    expect(logo()).toContain('first.png');
  });

  function draw(done: string[], ...items: MenuItem[]) {
    const fixture = renderPage(LeftMenuComponent, {
      providers: [
        METRICA,
        { provide: MenuController, useValue: { close: async (id: string) => done.push(`close ${id}`) } },
        {
          provide: NavigationActionService,
          useValue: {
            doActionAfter: (clear: () => Promise<void>, { action }: MenuItem) =>
              clear().then(() => done.push(action)),
          },
        },
      ],
    });
    TestBed.inject(NavigationStateService).setLeftMenuItems(items);
    fixture.detectChanges();
    return fixture;
  }
});
