import { type AfterViewInit, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ModalCtrlService } from '../../core/modals';
import { OrderUnderWay } from '../../core/network';
import { GlobalWindow } from '../../core/platform';
import { HttpService } from '../../core/server';
import { SettingsService } from '../../core/storage';
import { holdClock, type HeldClock } from '../../../testing';
import { ecomPageObject, WidgetService } from '../widgets';
import { DeviceInfoService } from './device-info-service';
import type { EcomEvent } from './ecom-event';
import type { EcomReply } from './ecom-response-handler';
import { formatDateWithTZ } from './format-date-with-tz';
import { IntegrationSettingsStateService } from './integration-settings-state-service';
import { trackVisit } from './track-visit';
import { WexorService } from './wexor-service';

const HOME = '/';

describe('client of the events service', () => {
  let clock: HeldClock;
  let batches: EcomEvent[][];
  let shown: unknown[][];
  let reply: EcomReply | null;
  /** How the next requests fail: the status, or 0 for no answer. */
  let failures: (number | undefined)[];
  let isSheetOpen: boolean;

  function start({ projectKey = 'project', readDeviceId = async () => 'device' } = {}) {
    TestBed.configureTestingModule({
      providers: [
        {
          provide: HttpService,
          useValue: {
            post: async ({ data }: { data: EcomEvent[] }) => {
              batches.push(data);
              const status = failures.shift();
              if (status === undefined) return reply;
              throw Object.assign(new Error('no form today'), { status });
            },
          },
        },
        { provide: ModalCtrlService, useValue: { getIsOpenStatus: () => isSheetOpen } },
        { provide: IntegrationSettingsStateService, useValue: { getWexorProjectKey: () => projectKey } },
        { provide: DeviceInfoService, useValue: { getUniqueDeviceId: readDeviceId } },
        {
          provide: WidgetService,
          useValue: {
            loadBundle: () => undefined,
            show: async (hash: string, showId: string, _page: unknown, isWanted: () => boolean) => {
              await new Promise((come) => setTimeout(come, 1000)); // its settings
              if (isWanted()) shown.push([hash, showId]);
            },
          },
        },
      ],
    });
    TestBed.inject(GlobalWindow).ORGANIZATION_ID = 'org';
    return TestBed.inject(WexorService);
  }
  const names = () => batches.map((batch) => batch.map((event) => event.ecom_event_name));

  beforeEach(() => {
    clock = holdClock('2026-03-09T18:05:00');
    batches = [];
    shown = [];
    reply = { visitor_id: 'visitor', session_key: 'session' };
    failures = [];
    isSheetOpen = false;
    localStorage.clear();
  });
  afterEach(() => {
    history.replaceState(null, '', HOME);
    vi.restoreAllMocks();
  });

  it('keeps events until it is switched on and completes them with what is known then', async () => {
    const service = start();
    service.getEvents().visit();
    service.getState().setTitle('Меню');
    await service.init();

    expect(names()).toEqual([['ecom_visit']]);
    expect(batches[0][0]).toMatchObject({
      ecom_site_key: 'project',
      ecom_external_id: 'device',
      ecom_session_key: null,
      ecom_page_title: 'Меню',
    });
    expect(batches[0][0]).not.toHaveProperty('ecom_visitor_id');
  });

  it.each([
    { why: 'without a project key', options: { projectKey: '' } },
    {
      why: 'when the phone does not tell its id',
      options: { readDeviceId: () => Promise.reject(new Error('no id')) },
    },
  ])('sends nothing in the whole run $why', async ({ options }) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const service = start(options);
    service.getEvents().visit();
    await service.init();
    service.getEvents().visit();
    await clock.pass(20_000);
    expect(batches).toEqual([]);
  });

  it('sends a burst with the first event after a quiet second, and a submitted form at once', async () => {
    const service = start();
    await service.init();
    for (let i = 0; i < 5; i++) {
      service.dispatchEvent(`burst ${i}`);
      await clock.pass(60);
    }
    service.dispatchEvent('ecom_popup_submit', { widget_meta: { widget_show_id: '7' } });
    expect(names()).toEqual([['burst 0'], ['ecom_popup_submit']]);
    await clock.pass(5000); // the presence tick

    expect(names().slice(2)).toEqual([['burst 1', 'burst 2', 'burst 3', 'burst 4', 'ecom_online']]);
  });

  it('names the fields of an event in the order of the protocol, its own ones last', async () => {
    const service = start();
    await service.init();
    service.getEvents().visit();
    await clock.pass(2000);
    service.getEvents().authorize({
      phone: '79',
      email: null,
      firstName: null,
      lastName: null,
      secondName: null,
      userId: 1,
    });
    expect(Object.keys(batches[1][0])).toEqual(
      (
        'ecom_event_name ecom_site_key ecom_visitor_id ecom_external_id ecom_session_key ecom_visit_url ' +
        'ecom_page_title ecom_referrer ecom_app_name ecom_visitor_date_time ecom_visitor_user_agent ' +
        'ecom_visitor_language ecom_visitor_languages ecom_visitor_window_inner_width ' +
        'ecom_visitor_window_inner_height ecom_visitor_window_outer_width ecom_visitor_window_outer_height ' +
        'ecom_visitor_screen_width ecom_visitor_screen_height ecom_visitor_screen_available_width ' +
        'ecom_visitor_screen_available_height ecom_visitor_scroll_width ecom_visitor_scroll_height visitor'
      ).split(' '),
    );
    expect(batches[1][0]).toMatchObject({ ecom_visitor_id: 'visitor', ecom_session_key: 'session' });
  });

  it('reports the address of the page with the organisation, but without what lets somebody in', async () => {
    const service = start();
    await service.init();
    history.replaceState(null, '', '/?o=5&t=secret#/main?type=code_v2&code=secret&state=s');
    service.getEvents().visit('login-page-modal');
    expect(batches[0][0].ecom_visit_url).toBe(
      `${location.origin}/?o=org#/main?type=code_v2&state=s/login-page-modal`,
    );
  });

  it('tells of a page when its first frames are drawn, under the address that it had', async () => {
    const service = start();
    await service.init();
    history.replaceState(null, '', '/#/sale_point/list');
    service.visitPage();
    history.replaceState(null, '', '/#/main');
    expect(batches).toEqual([]);
    await clock.pass(300);
    expect(batches[0][0].ecom_visit_url).toMatch(/#\/sale_point\/list$/);
  });

  it('shows the widgets of a reply in their order and remembers the visitor', async () => {
    const warn = vi.spyOn(console, 'warn').mockReturnValue();
    reply = {
      visitor_id: 'visitor',
      actions: [
        { action: 'widget', params: { hash: 'a', showId: '1' } },
        { action: 'widget', params: { hash: 'no show id' } },
        { action: 'dance' },
        { action: 'widget', params: { hash: 'b', showId: '2' } },
      ],
    };
    const service = start();
    await service.init();
    service.getEvents().visit();
    await clock.pass(1000);

    expect(shown).toEqual([
      ['a', '1'],
      ['b', '2'],
    ]);
    expect(warn).toHaveBeenCalledWith("Action 'dance' isn't implemented");
    expect(service.getState().getEvent('next')).toMatchObject({ ecom_visitor_id: 'visitor' });
  });

  it('shows a widget only when the guest has closed the sheet, typed and ordered, also when its settings come late', async () => {
    reply = { visitor_id: 'visitor', actions: [{ action: 'widget', params: { hash: 'a', showId: '1' } }] };
    const service = start();
    await service.init();
    isSheetOpen = true;
    service.getEvents().visit();
    await clock.pass(900);
    reply = { visitor_id: 'visitor' };
    isSheetOpen = false;
    const field = document.body.appendChild(document.createElement('input'));
    field.focus();
    await clock.pass(1600);
    expect(shown).toEqual([]);
    field.remove();
    await clock.pass(600); // its settings are on their way
    let order = () => {};
    void TestBed.inject(OrderUnderWay).during(() => new Promise<void>((end) => (order = end)));
    await clock.pass(3000);
    expect(shown).toEqual([]);
    order();
    await clock.pass(1500);
    expect(shown).toEqual([['a', '1']]);
  });

  describe('a form that is sent on a breaking line', () => {
    const submit = (service: WexorService) =>
      service.dispatchEvent('ecom_popup_submit', { widget_data: [{ id: 'name', value: 'Алсу' }] });
    const forms = () => batches.flat().filter((event) => event.ecom_event_name === 'ecom_popup_submit');

    beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());

    it('goes again unchanged after the next request that gets through, until it has an answer', async () => {
      const service = start();
      await service.init();
      failures = [503, 0];
      submit(service);
      await clock.pass(5000); // the next request is lost, too
      expect(forms()).toHaveLength(1);
      await clock.pass(5000);
      expect(forms()).toEqual([forms()[0], forms()[0]]);
      await clock.pass(20_000);
      expect(forms()).toHaveLength(2);
    });

    it('goes no more when the buyer has logged out', async () => {
      const service = start();
      await service.init();
      failures = [0];
      submit(service);
      await clock.pass(1000);
      TestBed.inject(SettingsService).forgetBuyer();
      await clock.pass(20_000);
      expect(forms()).toHaveLength(1);
    });

    it.each([
      ['is refused', [400], 1],
      [
        'never gets through, though others do',
        Array.from({ length: 50 }, (_, at) => (at % 2 ? undefined : 0)),
        5,
      ],
    ])('is given up when it %s', async (_, statuses, count) => {
      const service = start();
      await service.init();
      failures = statuses;
      submit(service);
      await clock.pass(60_000);
      expect(forms()).toHaveLength(count);
    });
  });

  it('writes a reply without a visitor to the console', async () => {
    const error = vi.spyOn(console, 'error').mockReturnValue();
    reply = null;
    const service = start();
    await service.init();
    service.getEvents().visit();
    await clock.pass(0);
    expect(error).toHaveBeenCalledWith(new Error("Response parameter 'visitor_id' does not exists"));
  });

  it("takes the widget runtime's events and tells it the session", async () => {
    const service = start();
    await service.init();
    const page = ecomPageObject(TestBed.inject(GlobalWindow));
    page.processEvent?.('ecom_popup_show', { widget_meta: { widget_show_id: '7' } });
    await clock.pass(0);
    expect(batches[0][0]).toMatchObject({
      ecom_event_name: 'ecom_popup_show',
      widget_meta: { widget_show_id: '7' },
    });
    expect(page.getSessionKey?.()).toBe('session');
  });

  it('reports the visit of a marked screen, with and without an after-view hook of its own', () => {
    const visit = vi.fn();
    const instance = { getEvents: () => ({ visit }) } as unknown as WexorService;
    vi.spyOn(WexorService, 'getWexorInstance').mockReturnValue(instance);
    const ownHook = vi.fn(() => expect(visit).toHaveBeenCalledTimes(1));

    @Component({ template: '' })
    @trackVisit('plain-modal')
    class Plain {}

    @Component({ template: '' })
    @trackVisit('busy-modal')
    class Busy implements AfterViewInit {
      ngAfterViewInit(): void {
        ownHook();
      }
    }
    TestBed.createComponent(Plain).detectChanges();
    TestBed.createComponent(Busy).detectChanges();
    expect(ownHook).toHaveBeenCalledOnce();
    expect(visit.mock.calls).toEqual([['plain-modal'], ['busy-modal']]);
  });
});

it.each([
  [0, '+00:00'],
  [-180, '+03:00'],
  [-330, '+05:30'],
  [210, '-03:30'],
])('writes local time %i minutes behind UTC with the offset %s', (behind, offset) => {
  const date = new Date(2026, 2, 9, 8, 5, 7);
  vi.spyOn(date, 'getTimezoneOffset').mockReturnValue(behind);
  expect(formatDateWithTZ(date)).toBe(`2026-03-09T08:05:07${offset}`);
});
