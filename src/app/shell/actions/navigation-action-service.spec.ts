import { TestBed } from '@angular/core/testing';
import { AREAS } from '../../core/areas';
import { NavController } from '../../core/kit';
import { AuthService } from '../../core/identity';
import { ModalCtrlService } from '../../core/modals';
import { GlobalWindow, PlatformService } from '../../core/platform';
import { type AppSettings, AppSettingsStateService } from '../../core/store';
import { LeftMenuService } from '../menus/left-menu-service';
import type { NavigationAction } from './navigation-action';
import { NavigationActionService } from './navigation-action-service';

const settle = () => new Promise((resolve) => setTimeout(resolve));

describe('actions of the server', () => {
  let done: unknown[][];
  let isLogged: boolean;
  let loginResult: unknown;
  let settings: AppSettings;

  async function run(action: NavigationAction, platform: 'web' | 'android' | 'ios' = 'web') {
    const note =
      (name: string) =>
      async (...args: unknown[]) =>
        void done.push([name, ...args]);
    TestBed.configureTestingModule({
      providers: [
        {
          provide: NavController,
          useValue: {
            navigateForward: (path: string, { queryParams }: { queryParams?: Record<string, string> }) =>
              void done.push([queryParams ? `${path}?${new URLSearchParams(queryParams)}` : path]),
            navigateRoot: async (path: string) => void done.push([path]),
          },
        },
        { provide: AREAS, useValue: [{ actions: { shop: async () => (id: string) => note('shop')(id) } }] },
        { provide: LeftMenuService, useValue: { open: note('menu') } },
        { provide: AuthService, useValue: { isLogged: () => isLogged } },
        {
          provide: ModalCtrlService,
          useValue: {
            openModal: async (name: string, { cssClass }: { cssClass?: string } = {}, properties = {}) => {
              done.push([name, cssClass, properties]);
              return name === 'LoginPage' ? loginResult : undefined;
            },
          },
        },
        {
          provide: PlatformService,
          useValue: {
            isNativePlatform: () => platform !== 'web',
            isAndroid: platform === 'android',
            isIos: platform === 'ios',
          },
        },
      ],
    });
    // in a browser the plugin for iOS writes what it was asked
    vi.spyOn(console, 'log').mockImplementation((_, { url }) => void done.push(['browser', url]));
    vi.spyOn(TestBed.inject(GlobalWindow), 'open').mockImplementation((...args) => {
      done.push(['window', ...args]);
      return null;
    });
    await TestBed.inject(AppSettingsStateService).setData(settings);
    TestBed.inject(NavigationActionService).doAction(action);
    await settle();
    return done;
  }

  afterEach(() => vi.restoreAllMocks());
  beforeEach(() => {
    done = [];
    isLogged = true;
    loginResult = undefined;
    settings = {};
  });

  it.each([
    ['menu', ['menu']],
    ['home', ['/main']],
    ['catalog', ['/shop/category-list?isScrollToCategory=false']],
    ['feedback', ['/feedback/list']],
    ['give_feedback', ['FeedbackAddModal', 'auto-height', {}]],
    ['purchase_history', ['/purchase/list']],
    ['sale_point_list', ['/sale_point/list?openList=true']],
    ['sale_point_map', ['/sale_point/list?openList=false']],
    ['invite_friend_code', ['/invite_friend/code']],
    ['present_bonus', ['/present_bonus']],
    ['promocode', ['/promocode']],
    ['profile', ['/profile/view']],
    ['profile_change', ['/profile/view?isEditProfile=true']],
    ['signup', ['SignupModal', 'medium-height', {}]],
    ['messages', ['MessagesListModal', 'large-height', {}]],
    ['kiosk_recipes', ['/recipes/list']],
    ['social_list', ['/social/list']],
    ['social_earn_bonus', ['/social/earn_bonus_list']],
    ['content_category', ['/content/list/7']],
    ['content_item', ['/content/show/7']],
    ['shop_group', ['/shop/product-list/7?menu=3']],
    [
      'shop_product',
      [
        'ShopProductViewModal',
        'auto-height',
        { productId: '7', showCaseId: '3', fromMainRecommendation: true },
      ],
    ],
    ['cross', ['CrossModal', undefined, {}]],
    [
      'ident_code',
      [
        'OrderCodePage',
        'large-height',
        {
          cardPaymentEnabled: false,
          cardPaymentSelected: false,
          codeTypeCommon: 0,
          codeTypePayment: 1,
          commonCodeEnabled: true,
        },
      ],
    ],
  ])('leads from "%s" to its place', async (action, place) => {
    expect(await run({ action, action_param: '7', showCaseId: '3' })).toEqual([place]);
  });

  it.each([
    ['the action', '7', '3', '7'],
    ['the block, where the action names none', '', '3', '3'],
    ['nobody', null, null, undefined],
  ])('opens the shop at the showcase of %s', async (_, action_param, showCaseId, expected) => {
    expect(await run({ action: 'shop', action_param, showCaseId })).toEqual([['shop', expected]]);
  });

  it.each([
    ['goes on after a completed login', true, ['/feedback/list']],
    ['stays where it is when the login page was swiped away', undefined],
    ['stays where it is when a login page is open already', {}],
  ])('asks a guest to log in and %s', async (_, result, ...then) => {
    isLogged = false;
    loginResult = result;
    expect(await run({ action: 'feedback' })).toEqual([['LoginPage', 'large-height', {}], ...then]);
  });

  it.each([
    ['home', ['/shop/category-list?isScrollToCategory=false']],
    ['shop_group', ['shop', '7']],
  ])('follows the settings that put the catalogue in the place of "%s"', async (action, place) => {
    settings = { main_page_type: 2, menu_type: 2 };
    expect(await run({ action, action_param: '7', showCaseId: '3' })).toEqual([place]);
  });

  const PDF = 'https://x.ru/menu.PDF';
  const inside = (url: string) => ['UrlInternalModal', 'large-height', { url, title: 'Меню' }];

  it.each([
    ['url_internal', 'web', 'https://x.ru/a', inside('https://x.ru/a')],
    ['url_internal', 'android', PDF, inside(PDF)],
    ['url_internal', 'ios', PDF, ['window', PDF, '_blank']],
    [
      'url_internal',
      'android',
      'https://x.ru/кофе%20тут',
      ['window', encodeURI('https://x.ru/кофе тут'), '_blank'],
    ],
    ['url_external', 'web', 'https://x.ru', ['window', 'https://x.ru', '_blank']],
    ['url_external', 'android', 'https://x.ru', ['window', 'https://x.ru', '_system']],
    ['url_external', 'ios', 'https://x.ru', ['browser', 'https://x.ru']],
    ['url_internal', 'ios', 'https://x.ru/?to=a%26b', ['window', 'https://x.ru/?to=a%26b', '_blank']],
  ] as const)('opens an address by "%s" on %s: %s', async (action, platform, url, place) => {
    await run({ action, action_param: url, title: 'Меню' }, platform);
    await vi.waitFor(() => expect(done).toEqual([place])); // the launcher's web part, which opens a window, is fetched first
  });

  it.each([
    ['url_external', ['window', 'clear']],
    ['home', ['clear', '/main']],
  ])('starts "%s" at once if it leads out, else when its place is clear: %o', async (action, order) => {
    await run({ action: 'nothing' });
    done.length = 0;
    const clear = async () => (await settle(), done.push(['clear']));
    await TestBed.inject(NavigationActionService).doActionAfter(clear, {
      action,
      action_param: 'https://x.ru',
    });
    expect(done.map(([what]) => what)).toEqual(order);
  });

  it.each(['url_internal', 'url_external'])('refuses an address that runs code in "%s"', async (action) => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    expect(await run({ action, action_param: 'java\nscript:alert(1)' })).toEqual([]);
    expect(warn).toHaveBeenCalled();
  });

  it.each(['url_internal2', 'wexor_widget', 'toString'])(
    'only writes the unknown code "%s"',
    async (action) => {
      const error = vi.spyOn(console, 'error').mockReturnValue();
      expect(await run({ action, action_param: '7' })).toEqual([]);
      expect(error).toHaveBeenCalledWith('NavigationActionService: action not found:', action, '7');
    },
  );
});
