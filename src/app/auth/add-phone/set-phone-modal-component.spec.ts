import { inject, provideEnvironmentInitializer } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { ApiService } from '../../core/server';
import { AppStateService } from '../../core/store';
import { ValidateService } from '../../core/validation';
import { SmartCaptchaService } from '../../shell/captcha';
import { holdClock, renderPage } from '../../../testing';
import { SetPhoneModalComponent } from './set-phone-modal-component';

afterEach(() => localStorage.clear());

const RUSSIA = { code: 'RU', name: 'Россия', phone_code: '7', image_url: '', mask: '+7 (***) ***-**-**' };
const KAZAKHSTAN = {
  code: 'KZ',
  name: 'Казахстан',
  phone_code: '7',
  image_url: '',
  mask: '+7 (***) ***-**-**',
};

function open({ openModal = vi.fn(), closeModal = vi.fn(), load = vi.fn(), api = {} } = {}) {
  const loginSettings = { smart_captcha_enabled: true, smart_captcha_site_key: 'login' };
  return renderPage(SetPhoneModalComponent, {
    providers: [
      provideEnvironmentInitializer(() => inject(AppStateService).setLoginSettings(loginSettings)),
      provideEnvironmentInitializer(() => {
        const validate = inject(ValidateService);
        validate.setCountryCode('RU'); // the main page's
        validate.setCountriesInfo([RUSSIA, KAZAKHSTAN]);
      }),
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
      { provide: ApiService, useValue: api },
    ],
  });
}

it('adds a phone of the chosen country with a code, past the captcha of the app and not that of the login', async () => {
  localStorage.setItem('country', JSON.stringify(KAZAKHSTAN));
  const clock = holdClock('2026-03-01T12:00:00');
  const openModal = vi.fn(async () => 'update');
  const closeModal = vi.fn();
  const sendPhoneConfirmationCode = vi.fn(async () => ({ data: { codeLength: 4, codeId: 'c' } }));
  const load = vi.fn();
  const fixture = open({ openModal, closeModal, load, api: { sendPhoneConfirmationCode } });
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

it('asks for the country again until a number of it has been typed', async () => {
  const clock = holdClock('2026-03-01T12:00:00');
  const openField = async () => {
    TestBed.resetTestingModule();
    const sheet: HTMLElement = open().nativeElement;
    await clock.pass(600);
    return sheet;
  };
  const choose = async (sheet: HTMLElement) => {
    sheet.querySelector<HTMLElement>('.flag-button')!.click();
    await clock.pass(600);
    sheet.querySelectorAll<HTMLElement>('app-country-code-select button')[1].click();
    await clock.pass(20);
  };
  await choose(await openField());
  const sheet = await openField();
  await choose(sheet);
  const field = sheet.querySelector<HTMLInputElement>('#input-phone-number')!;
  field.value = '+7 (701) 234-56-78';
  field.dispatchEvent(new Event('input'));
  await clock.pass(20);
  expect((await openField()).querySelector<HTMLImageElement>('img.flag')?.alt).toBe('Казахстан');
});
