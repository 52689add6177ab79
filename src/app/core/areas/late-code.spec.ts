import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { holdClock, renderPage } from '../../../testing';
import { AlertService } from '../alerts/alert-service';
import { NetworkStateService } from '../network/network-state-service';
import { CodeLoader } from './code-loader';
import { LateBlockComponent } from './late-block-component';

@Component({ template: 'Меню {{ table() }}' })
class TableMenu {
  readonly table = input.required<number>();
}

@Component({
  imports: [LateBlockComponent],
  template: `<app-late-block [code]="code" [inputs]="{ table: 7 }">…</app-late-block>`,
})
class Screen {
  failures = 2;
  readonly code = async () => {
    if (this.failures-- > 0) throw new Error('no connection');
    return TableMenu;
  };
}

const confirm = vi.fn(async () => false);
const alert = vi.fn(async () => true);
const providers = [{ provide: AlertService, useValue: { confirm, alert } }];

beforeEach(() => vi.clearAllMocks());

it('a block that does not come offers to try again, as often as it takes', async () => {
  const { nativeElement: screen } = renderPage(Screen, { providers });
  expect(screen.textContent).toBe('…');
  const tryAgain = () => vi.waitUntil(() => screen.querySelector('button') as HTMLButtonElement | null);
  (await tryAgain()).click();
  await vi.waitFor(() => expect(confirm).toHaveBeenCalledOnce());
  (await tryAgain()).click();
  await vi.waitFor(() => expect(screen.textContent).toBe('Меню 7'));
  expect(confirm).toHaveBeenCalledOnce();
});

it('without a connection a guest reads so, and nobody is asked to reload', async () => {
  TestBed.configureTestingModule({ providers });
  TestBed.inject(NetworkStateService).updateNetworkStatus(false, false);
  const source = () => Promise.reject(new Error('no connection'));
  await expect(TestBed.inject(CodeLoader).load(source)).rejects.toThrow('no connection');
  await vi.waitFor(() => expect(alert).toHaveBeenCalledWith('Нет соединения', expect.any(String)));
  expect(confirm).not.toHaveBeenCalled();
});

it('what a later moment needs is asked for until it is there', async () => {
  const clock = holdClock('2026-03-01');
  vi.spyOn(console, 'warn').mockReturnValue();
  let isOnline = false;
  const source = vi.fn(async () => {
    if (!isOnline) throw new Error('no connection');
    return 'codes';
  });
  const loaded = TestBed.inject(CodeLoader).loadInTime(source);
  await clock.pass(10 * 60_000);
  expect(source.mock.calls.length).toBeLessThan(20);
  isOnline = true;
  await clock.pass(60_000);
  expect(await loaded).toBe('codes');
});
