import { inject, provideEnvironmentInitializer } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { ApiService } from '../../core/server';
import { AppStateService } from '../../core/store';
import { SmartCaptchaService } from '../../shell/captcha';
import { holdClock, renderPage } from '../../../testing';
import { SetPhoneModalComponent } from './set-phone-modal-component';

afterEach(() => localStorage.clear());

it('adds a phone with a code, past the captcha of the app and not that of the login', async () => {
  const clock = holdClock('2026-03-01T12:00:00');
  const openModal = vi.fn(async () => 'update');
  const closeModal = vi.fn();
  const sendPhoneConfirmationCode = vi.fn(async () => ({ data: { codeLength: 4, codeId: 'c' } }));
  const load = vi.fn();
  const loginSettings = { smart_captcha_enabled: true, smart_captcha_site_key: 'login' };
  const fixture = renderPage(SetPhoneModalComponent, {
    providers: [
      provideEnvironmentInitializer(() => inject(AppStateService).setLoginSettings(loginSettings)),
      {
        provide: ModalCtrlService,
        useValue: { openModal, closeSheetOf: (_: Element, answer: unknown) => closeModal(answer) },
      },
      { provide: AlertService, useValue: {} },
      { provide: SmartCaptchaService, useValue: { load } },
      { provide: ApiService, useValue: { sendPhoneConfirmationCode } },
    ],
  });
  await clock.pass(600);

  const field: HTMLInputElement = fixture.nativeElement.querySelector('#input-phone-number');
  field.value = '+7 (912) 345-67-89';
  field.dispatchEvent(new Event('input'));
  await clock.pass(20);
  fixture.nativeElement.querySelector('#confirm-auth-button').click();
  await clock.pass(600);

  expect(load).not.toHaveBeenCalled();
  expect(sendPhoneConfirmationCode).toHaveBeenCalledExactlyOnceWith({
    phone: '79123456789',
    captchaToken: '',
  });
  expect(openModal).toHaveBeenCalledExactlyOnceWith('LoginConfirmPage', expect.anything(), {
    phone: '79123456789',
    authTimeMs: expect.any(String),
    isFromProfile: true,
  });
  expect(closeModal).toHaveBeenCalledExactlyOnceWith('79123456789');
});
