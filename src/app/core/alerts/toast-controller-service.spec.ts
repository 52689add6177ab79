import { TestBed } from '@angular/core/testing';
import { ToastController } from '../kit';
import { holdClock } from '../../../testing';
import { ToastControllerService } from './toast-controller-service';

it('tells of a bad connection once a minute, however many calls fail', async () => {
  const clock = holdClock('2026-03-05T10:00');
  const messages: unknown[] = [];
  const kit = {
    create: async ({ message }: { message: string }) => (messages.push(message), { present: vi.fn() }),
  };
  TestBed.configureTestingModule({ providers: [{ provide: ToastController, useValue: kit }] });
  const { apiErrMessage$ } = TestBed.inject(ToastControllerService);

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
