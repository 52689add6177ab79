import { inject, provideEnvironmentInitializer } from '@angular/core';
import type { ComponentFixture } from '@angular/core/testing';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { ApiService, type LoginMode } from '../../core/server';
import { AppSettingsStateService, AppStateService } from '../../core/store';
import { LoginSuccessService } from '../after-login/login-success-service';
import { type HeldClock, holdClock, renderPage } from '../../../testing';
import { LoginConfirmPage } from './login-confirm-page';

describe('the sheet for the code', () => {
  let clock: HeldClock;
  let fixture: ComponentFixture<LoginConfirmPage>;
  const openModal = vi.fn();
  const closeModal = vi.fn();
  const sendCode = vi.fn();
  const login = vi.fn();

  const one = <T extends HTMLElement>(selector: string) => fixture.nativeElement.querySelector(selector) as T;
  const isSecondsLeft = (seconds: number) => one('app-code-timer')?.textContent?.includes(` ${seconds} сек`);

  async function open(mode: LoginMode, secondsAgo: number): Promise<void> {
    fixture = renderPage(LoginConfirmPage, {
      inputs: { phone: '79123456789', email: '', authTimeMs: String(Date.now() - secondsAgo * 1000) },
      providers: [
        provideEnvironmentInitializer(() => {
          const appState = inject(AppStateService);
          void appState.setLoginActiveMode(mode);
          void inject(AppSettingsStateService).setData({ show_registration_profile: true });
          appState.setConfirmationCodeSettingsLoading(false);
          appState.setConfirmationCodeSettings({ codeLength: 4, codeId: 'first' });
        }),
        {
          provide: ModalCtrlService,
          useValue: { openModal, closeSheetOf: (_: Element, answer: unknown) => closeModal(answer) },
        },
        { provide: AlertService, useValue: { error: async () => true } },
        { provide: LoginSuccessService, useValue: { onLoginSuccess: async () => undefined } },
        { provide: ApiService, useValue: { sendLoginConfirmationCode: sendCode, login } },
      ],
    });
    await clock.pass(0);
  }

  async function typeCode(code = '1 2 3 4'): Promise<void> {
    const field = one<HTMLInputElement>('input');
    field.value = code;
    field.dispatchEvent(new Event('input'));
    await clock.pass(20);
  }

  beforeEach(() => {
    clock = holdClock('2026-03-01T12:00:00');
    vi.clearAllMocks();
    sendCode.mockResolvedValue({ data: { codeLength: 4, codeId: 'second' } });
    login.mockResolvedValue({});
  });
  afterEach(() => localStorage.clear());

  it.each([
    { mode: 'phone', ago: 0.2, left: 59 },
    { mode: 'phone', ago: 58.5, left: 1 },
    { mode: 'phone', ago: 59.5, left: 60 },
    { mode: 'phone', ago: 200, left: 60 },
    { mode: 'email', ago: 60, left: 840 },
  ] as const)(
    'lets another code be asked for $left s after it opens, $ago s after one by $mode',
    async (sent) => {
      await open(sent.mode, sent.ago);
      expect(isSecondsLeft(sent.left)).toBe(true);
      await clock.pass((sent.left - 1) * 1000);
      expect(one('#get-code-again')).toBeNull();
      await clock.pass(1100);
      expect(one('#get-code-again')).not.toBeNull();
    },
  );

  it('gives the field the focus when the sheet stands, and again with each new code', async () => {
    await open('phone', 59);
    await clock.pass(1100);
    expect(document.activeElement).not.toBe(one('input'));
    fixture.componentInstance['ionViewDidEnter']();
    await clock.pass(20);
    expect(document.activeElement).toBe(one('input'));
    one('#get-code-again').click();
    await clock.pass(1100);
    expect(document.activeElement).toBe(one('input'));
  });

  it('counts on while the phone has stopped its timers', async () => {
    await open('phone', 0);
    clock.setNow('2026-03-01T12:00:45');
    await clock.pass(1020);
    expect(isSecondsLeft(14)).toBe(true);
  });

  it('logs in once, with the code that was sent last', async () => {
    await open('phone', 59);
    await clock.pass(1100);
    one('#get-code-again').click();
    one('#get-code-again').click();
    await clock.pass(1100);
    expect(sendCode).toHaveBeenCalledOnce();
    expect(isSecondsLeft(60) || isSecondsLeft(59)).toBe(true);

    await typeCode();
    const button = one<HTMLButtonElement>('button.main');
    button.click();
    button.click();
    await clock.pass(20);
    const request = { codeId: 'second', code: '1234', type: 'phone', phone: '79123456789' };
    expect(login).toHaveBeenCalledExactlyOnceWith(request);
    expect(closeModal).toHaveBeenCalledExactlyOnceWith('update');
  });

  it('registers a new buyer with the code that was right, whatever is typed while the server looks at it', async () => {
    let answer!: (reply: object) => void;
    login.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    await open('phone', 0);
    await clock.pass(1100);
    await typeCode();
    one('button.main').click();
    await clock.pass(20);
    await typeCode('1 2 3');
    answer({ registration_required: true });
    await clock.pass(20);
    const inputs = { code: '1234', codeId: 'first', phone: '79123456789', email: '' };
    expect(openModal).toHaveBeenCalledExactlyOnceWith('RegistrationPage', expect.anything(), inputs);
  });
});
