import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideKit } from '../../core/kit';
import { ApiService } from '../../core/server';
import { AppStateService } from '../../core/store';
import { holdClock } from '../../../testing';
import { LoginStateService } from './login-state-service';

afterEach(() => localStorage.clear());

it.each([
  { mode: 'phone', seconds: 59.5, isTaken: true },
  { mode: 'phone', seconds: 60.5, isTaken: false },
  { mode: 'email', seconds: 899.5, isTaken: true },
  { mode: 'email', seconds: 900.5, isTaken: false },
] as const)(
  'a code by $mode is taken by a sheet that opens $seconds s later: $isTaken',
  async ({ mode, seconds, isTaken }) => {
    const clock = holdClock('2026-03-01T12:00:00');
    const settings = { codeLength: 4, codeId: 'sent' };
    const sendLoginConfirmationCode = async () => ({ success: true, data: settings });
    TestBed.configureTestingModule({
      providers: [
        provideKit(),
        LoginStateService,
        { provide: ApiService, useValue: { sendLoginConfirmationCode } },
      ],
    });
    const [codes, appState] = [TestBed.inject(LoginStateService), TestBed.inject(AppStateService)];
    await appState.setLoginActiveMode(mode);
    const recipient = { phone: '79123456789', email: 'a@b.ru' };
    const sending = codes.fetchLoginConfirmationCode(recipient, '', TestBed.inject(DestroyRef));
    await clock.pass(500);
    const sentCode = await sending;

    await clock.pass(seconds * 1000);
    appState.setConfirmationCodeSettings(null);
    expect(await codes.restoreSentCode()).toEqual(isTaken ? sentCode : null);
    let known: unknown;
    appState.confirmationCodeSettings$.subscribe((value) => (known = value));
    expect(known).toEqual(isTaken ? settings : null);
  },
);
