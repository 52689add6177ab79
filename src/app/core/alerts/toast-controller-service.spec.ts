import { TestBed } from '@angular/core/testing';
import { ToastController } from '../kit';
import { NetworkStateService } from '../network/network-state-service';
import { holdClock } from '../../../testing';
import { ToastControllerService } from './toast-controller-service';

function setUp() {
  const clock = holdClock('2026-03-05T10:00');
  const messages: unknown[] = [];
  const toast = { present: vi.fn(), dismiss: vi.fn() };
  const kit = {
    load: vi.fn(async () => undefined),
    create: async ({ message }: { message: string }) => (messages.push(message), toast),
  };
  TestBed.configureTestingModule({ providers: [{ provide: ToastController, useValue: kit }] });
  const network = TestBed.inject(NetworkStateService);
  network.updateNetworkStatus(false, false);
  return { clock, messages, kit, network, toasts: TestBed.inject(ToastControllerService) };
}

it('tells of a bad connection once a minute, however many calls fail', async () => {
  const { clock, messages, toasts } = setUp();
  const { apiErrMessage$ } = toasts;

  for (let call = 0; call < 10; call++) apiErrMessage$.next('error');
  await clock.pass(59_000);
  apiErrMessage$.next('error');
  expect(messages).toHaveLength(1);

  await clock.pass(2_000);
  apiErrMessage$.next('slow');
  await clock.pass(0);
  expect(messages).toHaveLength(2);
  expect(messages[1]).not.toBe(messages[0]);
});

it('says nothing of a lost connection that is back before the toast can be shown', async () => {
  const { clock, messages, kit, network, toasts } = setUp();
  kit.load.mockReturnValue(new Promise((done) => setTimeout(done, 1000)));
  toasts.apiErrMessage$.next('error');
  network.updateNetworkStatus(true, false);
  await clock.pass(1000);
  expect(messages).toEqual([]);
});

it('tells of a slow connection only when no toast says what the guest waits for', async () => {
  const { clock, messages, toasts } = setUp();
  const work = new Promise((done) => setTimeout(done, 5000));
  void toasts.showWhile(work, 'Зовём официанта…');
  await clock.pass(3000);
  toasts.apiErrMessage$.next('slow');
  await clock.pass(0);
  expect(messages).toEqual(['Зовём официанта…']);

  await clock.pass(2000);
  toasts.apiErrMessage$.next('slow');
  await clock.pass(0);
  expect(messages).toHaveLength(2);
});
