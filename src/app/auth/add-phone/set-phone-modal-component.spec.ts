import { inject, provideEnvironmentInitializer } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { ApiService } from '../../core/server';
import { AppStateService } from '../../core/store';
import { ValidateService } from '../../core/validation';
import { SmartCaptchaService } from '../../shell/captcha';
import { holdClock, renderPage } from '../../../testing';
import { SetPhoneModalComponent } from './set-phone-modal-component';

afterEach(() => localStorage.clear());

const KAZAKHSTAN = {
  code: 'KZ',
  name: 'Казахстан',
  phone_code: '7',
  image_url: '',
  mask: '+7 (***) ***-**-**',
};

it('adds a phone of the chosen country with a code, past the captcha of the app and not that of the login', async () => {
  localStorage.setItem('country', JSON.stringify(KAZAKHSTAN));
  const clock = holdClock('2026-03-01T12:00:00');
  const openModal = vi.fn(async () => 'update');
  const closeModal = vi.fn();
  const sendPhoneConfirmationCode = vi.fn(async () => ({ data: { codeLength: 4, codeId: 'c' } }));
  const load = vi.fn();
  const loginSettings = { smart_captcha_enabled: true, smart_captcha_site_key: 'login' };
  const fixture = renderPage(SetPhoneModalComponent, {
    providers: [
      provideEnvironmentInitializer(() => inject(AppStateService).setLoginSettings(loginSettings)),
      provideEnvironmentInitializer(() => inject(ValidateService).setCountryCode('RU')), // the main page's
      {
        provide: ModalCtrlService,
        useValue: {
          openModal,
          getOpenModals: () => [],
          closeSheetOf: (_: Element, answer: unknown) => closeModal(answer),
        },
      },
      { provide: AlertService, useValue: {} },
      { provide: SmartCaptchaService, useValue: { load } },
      { provide: ApiService, useValue: { sendPhoneConfirmationCode } },
    ],
  });
  await clock.pass(600);

  const field: HTMLInputElement = fixture.nativeElement.querySelector('#input-phone-number');
  field.value = '+7 (701) 234-56-78';
  field.dispatchEvent(new Event('input'));
  await clock.pass(20);
  fixture.nativeElement.querySelector('#confirm-auth-button').click();
  await clock.pass(600);

  expect(load).not.toHaveBeenCalled();
  expect(sendPhoneConfirmationCode).toHaveBeenCalledExactlyOnceWith({
    phone: '77012345678',
    captchaToken: '',
  });
  expect(openModal).toHaveBeenCalledExactlyOnceWith('LoginConfirmPage', expect.anything(), {
    phone: '77012345678',
    authTimeMs: expect.any(String),
    isFromProfile: true,
  });
  expect(closeModal).toHaveBeenCalledExactlyOnceWith('77012345678');
});
