import { TestBed } from '@angular/core/testing';
import { ToastControllerService } from '../../core/alerts';
import { AuthService } from '../../core/identity';
import { LookAgain } from '../../core/look-again';
import { MessagesService } from '../../core/messages';
import { ModalCtrlService } from '../../core/modals';
import { PlatformService } from '../../core/platform';
import { ApiService } from '../../core/server';
import { VersionCheck } from '../start/version-check';
import { PUSH_PLUGINS, PushService } from './push-service';

const listeners: Record<string, (event?: object) => void> = {};
const calls: unknown[][] = [];
const note = (name: string, answer?: unknown) => async (options?: unknown) => {
  calls.push(options ? [name, options] : [name]);
  return answer;
};
const phone = { listeners, calls, note, permission: { now: 'prompt', asked: 'granted' } };
const plugins = {
  app: { getInfo: async () => ({ id: 'ru.cafe' }) },
  notifications: {
    checkPermissions: async () => ({ receive: phone.permission.now }),
    requestPermissions: async () => ({ receive: phone.permission.asked }),
    createChannel: note('channel'),
    removeAllDeliveredNotifications: note('clear tray'),
    register: note('register'),
    addListener: async (event: string, run: () => void) => (listeners[event] = run),
  },
};

let openSheets: string[];

const settle = () => new Promise((resolve) => setTimeout(resolve));

describe('push notifications', () => {
  async function start({
    isAndroid = true,
    isNative = true,
    isOutdated = false,
    isLogged = true,
    toastClosedBy = 'info',
  } = {}) {
    TestBed.configureTestingModule({
      providers: [
        {
          provide: PlatformService,
          useValue: {
            ready: async () => undefined,
            isNativePlatform: () => isNative,
            isAndroid,
            platform: 'android',
            version: '14',
            browserName: 'Chrome',
            browserVersion: '120',
          },
        },
        { provide: PUSH_PLUGINS, useValue: plugins },
        { provide: VersionCheck, useValue: { isOutdated: () => isOutdated } },
        { provide: AuthService, useValue: { suggestLoginIfUnlogged: phone.note('login', isLogged) } },
        { provide: ApiService, useValue: { addPushDevice: phone.note('device') } },
        { provide: LookAgain, useValue: { afresh: phone.note('look again') } },
        { provide: MessagesService, useValue: { setUnreadMessages: phone.note('count') } },
        { provide: ToastControllerService, useValue: { showPushToast: phone.note('toast', toastClosedBy) } },
        {
          provide: ModalCtrlService,
          useValue: {
            getOpenModals: () => openSheets,
            openModal: async (name: string, options: object, properties: object) =>
              void phone.calls.push([name, options, properties]),
          },
        },
      ],
    });
    const service = TestBed.inject(PushService);
    await service.init();
    return service;
  }
  const MESSAGES = ['MessagesListModal', { cssClass: 'large-height' }];

  beforeEach(() => {
    phone.calls.length = 0;
    openSheets = [];
    Object.assign(phone.permission, { now: 'prompt', asked: 'granted' });
  });

  it('asks the guest, registers, and tells the server the token', async () => {
    await start();
    phone.listeners['registration']({ value: 'token' });
    expect(phone.calls).toEqual([
      [
        'channel',
        {
          id: 'ru.cafe.default',
          name: 'FCM Channel',
          description: 'FCM Channel',
          importance: 5,
          visibility: 1,
        },
      ],
      ['register'],
      [
        'device',
        { id: 'token', platform: 'android', version: '14', browserName: 'Chrome', browserVersion: '120' },
      ],
    ]);
  });

  it.each([
    ['the guest refuses', { now: 'prompt', asked: 'denied' }, {}],
    ['the guest has refused before', { now: 'denied', asked: 'granted' }, {}],
    ['it runs in a browser', { now: 'granted' }, { isNative: false }],
    ['the app is too old', { now: 'granted' }, { isOutdated: true }],
  ])('registers nothing when %s', async (_, permission, options) => {
    Object.assign(phone.permission, permission);
    await start(options);
    expect(phone.calls).toEqual([]);
  });

  it.each([
    ['opens the messages from the toast', 'info', false, [['login'], [...MESSAGES, {}]]],
    ['leaves the messages alone when the toast goes by itself', 'timeout', false, []],
    ['has the open messages load anew', 'info', true, [['load anew', {}]]],
  ])(
    'has the screen in sight read anew, announces a notification, and %s',
    async (_, toastClosedBy, isOpen, opened) => {
      const service = await start({ toastClosedBy, isAndroid: false });
      service.isMessageComponentOpened = isOpen;
      service.openedAgain$.subscribe((properties) => phone.calls.push(['load anew', properties]));
      phone.calls.length = 0;
      phone.listeners['pushNotificationReceived']();
      await settle();
      expect(phone.calls).toEqual([['clear tray'], ['look again'], ['toast'], ...opened]);
    },
  );

  it.each([
    ['a buyer', true, [[...MESSAGES, { fromPush: true }]]],
    ['a guest who has logged out, and does not log in,', false, []],
  ])('a notification that %s taps opens the messages after the login', async (_, isLogged, opened) => {
    await start({ isLogged });
    phone.calls.length = 0;
    phone.listeners['pushNotificationActionPerformed']();
    await settle();
    expect(phone.calls).toEqual([['count'], ['login'], ...opened]);
  });

  it('a notification that is tapped while a code is being typed waits for the end of that login', async () => {
    await start();
    vi.useFakeTimers();
    phone.calls.length = 0;
    openSheets = ['LoginPage', 'LoginConfirmPage'];
    phone.listeners['pushNotificationActionPerformed']();
    await vi.advanceTimersByTimeAsync(5000);
    expect(phone.calls).toEqual([['count']]);
    openSheets = [];
    await vi.advanceTimersByTimeAsync(500);
    expect(phone.calls).toEqual([['count'], ['login'], [...MESSAGES, { fromPush: true }]]);
  });
});
