import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { Network } from '@capacitor/network';
import { fakeServer, holdClock } from '../../../testing';
import { provideKit } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { ConnectionSigns, OrderUnderWay } from '../../core/network';
import { GlobalWindow } from '../../core/platform';
import { ApiHelperService } from '../../core/server';
import { StorageService } from '../../core/storage';
import { ConnectionLoss } from './connection-loss';

async function setUp(isOnline = true) {
  await Promise.all([
    Network.getStatus(),
    import('./offline-page-component'),
    import('../../core/payment-code'),
  ]); // the held clock would not wait for their code
  const device = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  const sight = vi.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  TestBed.configureTestingModule({ providers: [provideKit(), provideRouter([])] });
  TestBed.inject(GlobalWindow).API_URL = 'http://localhost/api/';
  const server = fakeServer();
  const api = TestBed.inject(ApiHelperService);
  await api.ready();
  const clock = holdClock('2026-03-01');
  let opened = 0;
  TestBed.inject(ConnectionLoss).isGone$.subscribe(() => opened++);
  const order = TestBed.inject(OrderUnderWay);
  return {
    server,
    clock,
    opened: () => opened,
    asked: () => server.calls.filter(({ endpoint }) => endpoint === 'get-state').length,
    call: (answer: number | object) => {
      server.replies['main-page'] = answer;
      api.post('main-page').catch(() => undefined);
    },
    turn: (online: boolean) => {
      device.mockReturnValue(online);
      window.dispatchEvent(new Event(online ? 'online' : 'offline'));
    },
    leave: (isLeft: boolean) => {
      sight.mockReturnValue(isLeft);
      document.dispatchEvent(new Event('visibilitychange'));
    },
    holdBack: () => {
      let end!: () => void;
      void order.during(() => new Promise<void>((resolve) => (end = resolve)));
      return end;
    },
  };
}

describe('the device has no network', () => {
  it('for three seconds without a break, whatever a server answers meanwhile', async () => {
    const { clock, turn, call, opened } = await setUp();
    await clock.pass(100);
    turn(false);
    await clock.pass(2900);
    turn(true);
    await clock.pass(5);
    turn(false);
    await clock.pass(2000);
    call({});
    await clock.pass(900);
    expect(opened()).toBe(0);
    await clock.pass(200);
    expect(opened()).toBe(1);
  });

  it('at the start: for a second', async () => {
    const { clock, opened } = await setUp(false);
    await clock.pass(900);
    expect(opened()).toBe(0);
    await clock.pass(200);
    expect(opened()).toBe(1);
  });

  it('while the guest is away: the wait begins anew after the return', async () => {
    const { clock, turn, leave, opened } = await setUp();
    await clock.pass(100);
    turn(false);
    await clock.pass(2000);
    leave(true);
    await clock.pass(60_000);
    leave(false);
    await clock.pass(2900);
    expect(opened()).toBe(0);
    await clock.pass(200);
    expect(opened()).toBe(1);
  });
});

describe('the server has failed', () => {
  it.each([
    ['fails again', 502, 1],
    ['does not answer', 0, 1],
    ['answers', {}, 0],
    ['refuses', { success: false }, 0],
    ['knows no such question', 404, 0],
  ])('and two seconds later it %s', async (_, answer, pages) => {
    const { clock, server, call, asked, opened } = await setUp();
    server.replies['get-state'] = answer;
    call(502);
    await clock.pass(1000);
    call(502);
    await clock.pass(900);
    expect([asked(), opened()]).toEqual([0, 0]);
    await clock.pass(200);
    expect([asked(), opened()]).toEqual([1, pages]);
    await clock.pass(10_000);
    expect([asked(), opened()]).toEqual([1, pages]);
  });

  it('but has answered something else since: it is not asked', async () => {
    const { clock, call, asked } = await setUp();
    call(502);
    await clock.pass(1000);
    call(400);
    await clock.pass(5000);
    expect(asked()).toBe(0);
  });
});

describe('an order on its way holds the page back', () => {
  it.each([
    ['the device has no network', true, 1],
    ['the device has a network again', false, 0],
  ])('and at its end %s', async (_, isStillOut, pages) => {
    const { clock, turn, holdBack, opened } = await setUp();
    const end = holdBack();
    await clock.pass(100);
    turn(false);
    await clock.pass(10_000);
    expect(opened()).toBe(0);
    if (!isStillOut) turn(true);
    end();
    await clock.pass(500);
    expect(opened()).toBe(pages);
  });

  it.each([
    ['fails still', 502, 1],
    ['is well again', {}, 0],
  ])('and at its end the server %s', async (_, answer, pages) => {
    const { clock, server, call, holdBack, opened } = await setUp();
    server.replies['get-state'] = 502;
    const end = holdBack();
    call(502);
    await clock.pass(10_000);
    expect(opened()).toBe(0);
    server.replies['get-state'] = answer;
    end();
    await clock.pass(500);
    expect(opened()).toBe(pages);
  });
});

it('a sheet holds the page back: it may be a code at the till, or half a letter', async () => {
  const { clock, turn, opened } = await setUp();
  const top = vi.spyOn(TestBed.inject(ModalCtrlService), 'getTopName').mockReturnValue('OrderCodePage');
  await clock.pass(100);
  turn(false);
  await clock.pass(60_000);
  expect(opened()).toBe(0);
  top.mockReturnValue(undefined);
  await clock.pass(500);
  expect(opened()).toBe(1);
});

describe('the start has no answer', () => {
  it.each([
    ['after seven seconds to a guest with codes for the till', { livesFor: 60_000, answerAfter: 7500 }, 1],
    ['not to a guest whose codes have expired', { livesFor: 5000, answerAfter: 60_000 }, 0],
    ['not on a poor line that answers', { livesFor: 60_000, answerAfter: 6500 }, 0],
  ])('the page opens %s', async (_, { livesFor, answerAfter }, pages) => {
    const { clock, opened } = await setUp();
    const { isStartUnanswered$ } = TestBed.inject(ConnectionSigns);
    const expired_at = new Date(Date.now() + livesFor).toISOString();
    await TestBed.inject(StorageService).set('codeTemplateHtml', [{ type: 1, order_code: '1', expired_at }]);
    isStartUnanswered$.next(true);
    await clock.pass(answerAfter);
    isStartUnanswered$.next(false);
    await clock.pass(60_000);
    expect(opened()).toBe(pages);
  });
});
