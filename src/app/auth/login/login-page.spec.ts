import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { NEVER } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { ApiService, type LoginSettings } from '../../core/server';
import { SmartCaptchaService } from '../../shell/captcha';
import { VkIdService } from '../../shell/vk-id';
import { type HeldClock, holdClock, renderPage } from '../../../testing';
import { LoginStateService } from '../code-requests/login-state-service';
import { LoginPage } from './login-page';

describe('the login sheet', () => {
  let clock: HeldClock;
  let fixture: ComponentFixture<LoginPage>;
  const openModal = vi.fn();
  const closeModal = vi.fn();
  const getOpenModals = vi.fn();
  const getLoginSettings = vi.fn();
  const error = vi.fn(async () => true);
  const sendCode = vi.fn();
  const loadCaptcha = vi.fn();

  const one = <T extends HTMLElement>(selector: string) => fixture.nativeElement.querySelector(selector) as T;
  const next = () => one<HTMLButtonElement>('#confirm-auth-button');

  async function open(settings: LoginSettings | Error): Promise<void> {
    getLoginSettings.mockImplementation(async () => {
      if (settings instanceof Error) throw settings;
      return settings;
    });
    fixture = renderPage(LoginPage, {
      providers: [
        {
          provide: ModalCtrlService,
          useValue: {
            openModal,
            getOpenModals,
            closeSheetOf: (_: Element, answer: unknown) => closeModal(answer),
          },
        },
        { provide: AlertService, useValue: { error } },
        { provide: SmartCaptchaService, useValue: { load: loadCaptcha } },
        {
          provide: VkIdService,
          useValue: { authSuccessEvent$: NEVER, hasPageSettings: () => true, initSdk: async () => undefined },
        },
        {
          provide: ApiService,
          useValue: {
            getLoginSettings,
            vkIdState: async () => ({ state: 's', code_challenge: 'c' }),
            sendLoginConfirmationCode: sendCode,
          },
        },
      ],
    });
    await clock.pass(1100); // the settings, and then the field in place of the skeleton
  }

  beforeEach(() => {
    clock = holdClock('2026-03-01T12:00:00');
    vi.clearAllMocks();
    localStorage.clear();
    sendCode.mockResolvedValue({ data: { codeLength: 4, codeId: 'new' } });
    openModal.mockResolvedValue('changeNumber');
    getOpenModals.mockReturnValue([]);
    vi.spyOn(console, 'error').mockReturnValue();
  });
  afterEach(() => vi.restoreAllMocks());

  it.each([
    { phone: true, email: true, vk: true, field: 'email', dividers: 1 },
    { phone: true, email: false, vk: true, field: 'phone', dividers: 1 },
    { phone: true, email: false, vk: false, field: 'phone', dividers: 0 },
    { phone: false, email: true, vk: true, field: 'email', dividers: 1 },
    { phone: false, email: false, vk: true, field: 'phone', dividers: 0 },
  ])('offers $field first with %o', async ({ phone, email, vk, field, dividers }) => {
    await open({ login_phone_enabled: phone, login_email_enabled: email, login_vk_enabled: vk });
    expect(one('input').id).toBe(field === 'email' ? 'input-email-number' : 'input-phone-number');
    expect(fixture.nativeElement.querySelectorAll('app-text-divider')).toHaveLength(dividers);
    expect(!!one('app-login-mode-vk')).toBe(vk);
  });

  it('sends one code for two taps, and lets the next be asked for 5 s after the first', async () => {
    await open({ login_email_enabled: true });
    next().click();
    next().click();
    await clock.pass(4900);
    expect(next().disabled).toBe(true);
    expect(openModal).toHaveBeenCalledExactlyOnceWith(
      'LoginConfirmPage',
      expect.anything(),
      expect.objectContaining({ authTimeMs: expect.any(String) }),
    );
    await clock.pass(200);
    next().click();
    expect(sendCode).toHaveBeenCalledTimes(2);
  });

  it('leads back to the code that was sent when another one to the same address is refused', async () => {
    await open({ login_email_enabled: true });
    const type = async (address: string) => {
      one<HTMLInputElement>('#input-email-number').value = address;
      one('#input-email-number').dispatchEvent(new Event('input'));
      next().click();
      await clock.pass(5100);
    };
    await type('a@b.ru');
    const [, , sentCode] = openModal.mock.lastCall!;
    sendCode.mockRejectedValue({ success: false, error_description: 'Код уже отправлен' });
    await type('c@d.ru');
    expect(openModal).toHaveBeenCalledOnce();
    await type('a@b.ru');
    expect(openModal).toHaveBeenCalledTimes(2);
    expect(openModal).toHaveBeenLastCalledWith('LoginConfirmPage', expect.anything(), sentCode);
    expect(error).toHaveBeenCalledTimes(2);
  });

  it('waits for a late answer about the code, also when the fresh settings do not come meanwhile', async () => {
    let answer!: (reply: object) => void;
    sendCode.mockReturnValue(new Promise((resolve) => (answer = resolve)));
    await open({ login_email_enabled: true });
    fixture.destroy();
    getLoginSettings.mockReturnValue(new Promise((_, fail) => setTimeout(fail, 7000)));
    fixture = TestBed.createComponent(LoginPage);
    await clock.pass(1100);
    next().click();
    await clock.pass(9000);
    expect([next().disabled, error.mock.calls, closeModal.mock.calls]).toEqual([true, [], []]);
    answer({ data: { codeLength: 4, codeId: 'late' } });
    await clock.pass(50);
    expect(sendCode).toHaveBeenCalledOnce();
    expect(openModal).toHaveBeenCalledOnce();
  });

  it('takes another number while the code that was asked for again is still on its way', async () => {
    sendCode.mockReturnValue(new Promise(() => undefined));
    await open({ login_email_enabled: true });
    void TestBed.inject(LoginStateService).fetchLoginConfirmationCode({ phone: '', email: 'a@b.ru' }, '');
    await clock.pass(50);
    expect([next().disabled, next().textContent.trim()]).toEqual([false, 'Далее']);
  });

  it('keeps its field locked until the sheet for the code has closed', async () => {
    let close!: (result: string) => void;
    openModal.mockReturnValue(new Promise((resolve) => (close = resolve)));
    await open({ login_email_enabled: true });
    next().click();
    await clock.pass(2000);
    expect([openModal.mock.calls.length, one('form').inert]).toEqual([1, true]);
    close('changeNumber');
    await clock.pass(100);
    expect(one('form').inert).toBe(false);
  });

  it('can be used again 5 s after a tap whose captcha was closed; the token sends one code and locks anew', async () => {
    const pass: ((token: string) => void)[] = [];
    const execute = vi.fn();
    const subscribe = (_id: number, _event: string, handler: () => void) => pass.push(handler);
    loadCaptcha.mockResolvedValue({ render: () => 1, subscribe, execute, reset: vi.fn() });
    await open({ login_email_enabled: true, smart_captcha_enabled: true });
    next().click();
    await clock.pass(4900);
    expect(next().disabled).toBe(true);
    await clock.pass(200);
    next().click();
    await clock.pass(4000);
    expect([execute.mock.calls.length, sendCode.mock.calls.length]).toEqual([2, 0]);

    pass[0]('token');
    pass[0]('of the first tap');
    await clock.pass(4900);
    expect(sendCode).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ captchaToken: 'token' }));
    expect(next().disabled).toBe(true);
    await clock.pass(200);
    expect(next().disabled).toBe(false);
  });

  it('asks for no code without the captcha that is required, and can be used again', async () => {
    loadCaptcha.mockRejectedValue(new Error('no connection'));
    await open({ login_email_enabled: true, smart_captcha_enabled: true });
    next().click();
    await clock.pass(50);
    expect(error).toHaveBeenCalledOnce();
    expect(sendCode).not.toHaveBeenCalled();
    expect(next().disabled).toBe(false);
  });

  it.each([
    ['closes', { openModals: ['LoginPage'], closed: 1 }],
    [
      'stays under the code that the guest is typing',
      { openModals: ['LoginPage', 'LoginConfirmPage'], closed: 0 },
    ],
  ])('%s when its settings do not come', async (_, { openModals, closed }) => {
    getOpenModals.mockReturnValue(openModals);
    await open(new Error('no connection'));
    expect(error).toHaveBeenCalledTimes(closed);
    expect(closeModal).toHaveBeenCalledTimes(closed);
  });
});
