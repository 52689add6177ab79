import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { provideKit } from '../../core/kit';
import { ApiService, type LoginCodeRequest, type LoginMode } from '../../core/server';
import { AppStateService } from '../../core/store';
import { type HeldClock, holdClock } from '../../../testing';
import { LoginStateService } from './login-state-service';

describe('the code that a guest may still have at hand', () => {
  let clock: HeldClock;
  let codes: LoginStateService;
  let appState: AppStateService;

  beforeEach(() => {
    clock = holdClock('2026-03-01T12:00:00');
    const sendLoginConfirmationCode = async ({ type }: LoginCodeRequest) => ({
      success: true,
      data: { codeLength: 4, codeId: `by ${type}` },
    });
    TestBed.configureTestingModule({
      providers: [
        provideKit(),
        LoginStateService,
        { provide: ApiService, useValue: { sendLoginConfirmationCode } },
      ],
    });
    codes = TestBed.inject(LoginStateService);
    appState = TestBed.inject(AppStateService);
  });
  afterEach(() => localStorage.clear());

  async function send(mode: LoginMode) {
    await appState.setLoginActiveMode(mode);
    const recipient = { phone: '79123456789', email: 'a@b.ru' };
    const sending = codes.fetchLoginConfirmationCode(recipient, '', TestBed.inject(DestroyRef));
    await clock.pass(500);
    return sending;
  }

  it.each([
    { mode: 'phone', seconds: 59.5, isTaken: true },
    { mode: 'phone', seconds: 60.5, isTaken: false },
    { mode: 'email', seconds: 899.5, isTaken: true },
    { mode: 'email', seconds: 900.5, isTaken: false },
    { mode: 'phone', seconds: -3600, isTaken: false }, // the phone's clock was wrong, and is set right
  ] as const)(
    'sent by $mode is taken by a sheet that opens $seconds s later: $isTaken',
    async ({ mode, seconds, isTaken }) => {
      const sentCode = await send(mode);
      clock.setNow(new Date(Date.now() + seconds * 1000));
      appState.setConfirmationCodeSettings(null);
      expect(await codes.restoreSentCode()).toEqual(isTaken ? sentCode : null);
      const settings = await firstValueFrom(appState.confirmationCodeSettings$);
      expect(settings).toEqual(isTaken ? { codeLength: 4, codeId: `by ${mode}` } : null);
    },
  );

  it('is the newest one only', async () => {
    await send('email');
    await clock.pass(5000);
    const byPhone = await send('phone');
    expect(await codes.restoreSentCode()).toEqual(byPhone);
    await appState.setLoginActiveMode('email');
    expect(await codes.restoreSentCode()).toBeNull();
  });
});
