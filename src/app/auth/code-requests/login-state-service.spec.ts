import { TestBed } from '@angular/core/testing';
import { provideKit } from '../../core/kit';
import { ApiService, type LoginCodeRequest, type LoginMode } from '../../core/server';
import { AppStateService } from '../../core/store';
import { type HeldClock, holdClock } from '../../../testing';
import { LoginStateService } from './login-state-service';

describe('the code that a guest may still have at hand', () => {
  let clock: HeldClock;
  let codes: LoginStateService;
  let answerAfterMs: number;

  beforeEach(() => {
    clock = holdClock('2026-03-01T12:00:00');
    answerAfterMs = 0;
    let sent = 0;
    const sendLoginConfirmationCode = async ({ type }: LoginCodeRequest) => {
      const data = { codeLength: 4, codeId: `${++sent} by ${type}` };
      await new Promise((answer) => setTimeout(answer, answerAfterMs));
      return { success: true, data };
    };
    TestBed.configureTestingModule({
      providers: [provideKit(), { provide: ApiService, useValue: { sendLoginConfirmationCode } }],
    });
    codes = TestBed.inject(LoginStateService);
  });
  afterEach(() => localStorage.clear());

  async function ask(mode: LoginMode, afterMs = 0) {
    answerAfterMs = afterMs;
    await TestBed.inject(AppStateService).setLoginActiveMode(mode);
    return codes.fetchLoginConfirmationCode({ phone: '79123456789', email: '' }, '');
  }
  const newestId = async () => (await codes.findNewest())?.settings.codeId;

  it.each([
    { mode: 'phone', seconds: 59.5, isTaken: true },
    { mode: 'phone', seconds: 60.5, isTaken: false },
    { mode: 'email', seconds: 899.5, isTaken: true },
    { mode: 'email', seconds: 900.5, isTaken: false },
    { mode: 'phone', seconds: -3600, isTaken: false }, // the phone's clock was wrong, and is set right
  ] as const)(
    'sent by $mode is taken by a sheet that opens $seconds s later: $isTaken',
    async ({ mode, seconds, isTaken }) => {
      const asked = ask(mode);
      await clock.pass(500);
      const code = await asked;
      clock.setNow(new Date(Date.now() + seconds * 1000));
      expect(await codes.findNewest()).toEqual(isTaken ? code : null);
    },
  );

  it('is the newest one, and the other way of logging in has its own', async () => {
    void ask('email');
    await clock.pass(5000);
    void ask('phone');
    await clock.pass(500);
    expect(await newestId()).toBe('2 by phone');
    expect((await codes.find('email'))?.settings.codeId).toBe('1 by email');
  });

  it('is the one that was asked for last, whichever answer comes first, and none after a login', async () => {
    const answers = [ask('phone', 9000), ask('phone', 3000)];
    await clock.pass(0);
    const awaited = newestId();
    await clock.pass(10_000);
    expect([await awaited, await newestId()]).toEqual(['2 by phone', '2 by phone']);
    expect(await answers[0]).toBeNull();

    void ask('phone', 3000);
    await clock.pass(0);
    await codes.forget();
    await clock.pass(5000);
    expect([codes.isAsking, await codes.findNewest()]).toEqual([false, null]);
  });
});
