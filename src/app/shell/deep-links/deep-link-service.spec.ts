/*
 * Feeds links to `openUrl()` and checks where they lead: to a page, to a table or into the VK ID
 * login. The stubs for the router, the actions and the login write what they receive into `done`,
 * so a test compares the whole outcome, including that nothing has happened. `sheets` stands for
 * the open modals, and a test changes it to play a guest who is busy with a login. The stubs for
 * the city, the alerts and the menu answer at once, so they hold no link up.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { of } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { MenuController } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { OrderUnderWay } from '../../core/network';
import { NavigationActionService } from '../actions';
import { CityAtStart } from '../start/city-at-start';
import { VersionCheck } from '../start/version-check';
import { VkIdService } from '../vk-id';
import { DeepLinkService } from './deep-link-service';

describe('DeepLinkService', () => {
  const done: unknown[][] = [];
  let sheets: string[];
  const note = (what: string) => (value: unknown) => void done.push([what, value]);

  beforeEach(() => {
    done.length = 0;
    sheets = [];
    const root = { queryParamMap: of(new Map()) };
    TestBed.configureTestingModule({
      providers: [
        { provide: Router, useValue: { navigateByUrl: note('page'), routerState: { root } } },
        { provide: NavigationActionService, useValue: { doAction: note('action') } },
        { provide: CityAtStart, useValue: { settled: async () => undefined } },
        {
          provide: ModalCtrlService,
          useValue: { getOpenModals: () => sheets, removeAllModals: async () => (sheets = []) },
        },
        { provide: AlertService, useValue: { answered: async () => undefined } },
        { provide: MenuController, useValue: { close: async () => true } },
        { provide: VersionCheck, useValue: {} },
        { provide: VkIdService, useValue: { sendAuthSuccessEvent: note('login') } },
      ],
    });
  });

  // It lacks `device_id`, and a login needs all four values. So this address alone leads to
  // nothing, and the case that logs in adds the missing one.
  const vkReturn = 'vk5100://vk.com/blank.html?oauth2_params=c2NvcGU&code=c&state=s&type=code_v2';
  // A hash that begins with "#/" gives the page along with its query. Otherwise the path counts,
  // without query or last slash: /promo/ becomes /promo. That link names vk.com only in its query,
  // so it is not taken for a return from the login. A table is looked for in both queries, and its
  // value arrives decoded.
  it.each<[string, unknown[][]]>([
    ['https://cafe.example/sale_point/list?openList=true#x', [['page', '/sale_point/list']]],
    ['https://cafe.example/promo/?utm_source=https://vk.com/club1', [['page', '/promo']]],
    ['https://cafe.example/#/shop/product-list/7?menu=3', [['page', '/shop/product-list/7?menu=3']]],
    [
      'https://cafe.example/#/main?qr-url-desk=7',
      [['action', { action: 'register_desk_from_deeplink', action_param: '7' }]],
    ],
    [
      'https://cafe.example/main?qr-url-desk=https%3A%2F%2Fqr.example%2F7',
      [['action', { action: 'register_desk_from_deeplink', action_param: 'https://qr.example/7' }]],
    ],
    [
      `${vkReturn}&device_id=d`,
      [
        [
          'login',
          {
            code: 'c',
            state: 's',
            type: 'code_v2',
            device_id: 'd',
            redirectURI: 'vk5100://vk.com/blank.html?oauth2_params=c2NvcGU',
          },
        ],
      ],
    ],
    [vkReturn, []],
  ])('%s', async (url, expected) => {
    await TestBed.inject(DeepLinkService).openUrl(url);
    // For a table `openUrl()` returns before the action is sent, so the rest gets another turn of
    // the event loop.
    await new Promise((resolve) => setTimeout(resolve));
    expect(done).toEqual(expected);
  });

  it('opens a page only when the order is paid and read, and closes what lies over it', async () => {
    let read = () => {};
    // Not awaited, because this order lasts until `read()` is called below.
    void TestBed.inject(OrderUnderWay).during(() => new Promise<void>((resolve) => (read = resolve)));
    sheets = ['ShopPaymentModal'];
    const opened = TestBed.inject(DeepLinkService).openUrl('https://cafe.example/promocode');
    await new Promise((resolve) => setTimeout(resolve, 50));
    expect([done, sheets]).toEqual([[], ['ShopPaymentModal']]);
    read();
    await opened;
    expect([done, sheets]).toEqual([[['page', '/promocode']], []]);
  });

  it('takes a table once the login has ended that the guest has opened meanwhile', async () => {
    vi.useFakeTimers();
    sheets = ['LoginPage', 'LoginConfirmPage'];
    // This returns although the login is open, since `openUrl()` does not wait for a table to be
    // registered.
    await TestBed.inject(DeepLinkService).openUrl('https://cafe.example/?qr-url-desk=7');
    await vi.advanceTimersByTimeAsync(5000);
    expect(done).toEqual([]);
    sheets = [];
    // The service waits for a free guest twice, before it clears the sheets and again before it
    // registers the table. Both must pass within these 500 ms.
    await vi.advanceTimersByTimeAsync(500);
    expect(done).toEqual([['action', { action: 'register_desk_from_deeplink', action_param: '7' }]]);
  });
});
