import { inject, provideEnvironmentInitializer } from '@angular/core';
import { of } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { ApiService, type LoginMode } from '../../core/server';
import { AppSettingsStateService, AppStateService } from '../../core/store';
import { LoginSuccessService } from '../after-login/login-success-service';
import { renderPage } from '../../../testing';
import { RegistrationPage } from './registration-page';

describe('the registration form', () => {
  const alert = vi.fn(async () => true);
  const registration = vi.fn(async () => ({}));
  beforeEach(() => vi.clearAllMocks());

  const MISSING = 'Пожалуйста, заполните все обязательные поля';
  it.each<{ settings: object; email: string; by?: LoginMode; told?: string }>([
    { settings: {}, email: '', told: undefined },
    { settings: { form_name_enabled: true, form_name_required: true }, email: '', told: MISSING },
    {
      settings: { show_referral_code: true, form_referral_enabled: true, form_referral_required: true },
      email: '',
      told: MISSING,
    },
    { settings: { form_referral_enabled: true, form_referral_required: true }, email: '', told: undefined }, // hidden
    { settings: {}, email: 'a', told: 'Пожалуйста, введите корректный E-mail адрес' },
    { settings: {}, email: 'arina+cafe@mail.company', by: 'email', told: undefined }, // the code came there
    {
      settings: { form_electronic_receipt_enabled: true },
      email: '',
      told: 'Пожалуйста, заполните e-mail, на который мы будем отправлять чеки за покупки',
    },
    { settings: { form_electronic_receipt_enabled: true }, email: 'a@b.ru', told: undefined },
  ])(
    'with $settings and the address "$email" tells: $told',
    async ({ settings, email, by = 'phone', told }) => {
      const fixture = renderPage(RegistrationPage, {
        inputs: { phone: '79123456789', code: '1234', codeId: 'c', email },
        providers: [
          provideEnvironmentInitializer(() => void inject(AppStateService).setLoginActiveMode(by)),
          { provide: ApiService, useValue: { registration } },
          { provide: AlertService, useValue: { alert } },
          { provide: ModalCtrlService, useValue: { closeSheetOf: async () => undefined } },
          { provide: LoginSuccessService, useValue: { onLoginSuccess: async () => undefined } },
          {
            provide: AppSettingsStateService,
            useValue: { formNewsletterAgreementTitle$: of(''), ...settings },
          },
        ],
      });
      const button: HTMLButtonElement = fixture.nativeElement.querySelector('button.main');
      expect(button.textContent?.trim()).toBe(email || told ? 'Далее' : 'Пропустить');
      button.click();
      await fixture.whenStable();
      expect(alert.mock.calls).toEqual(told ? [['', told]] : []);
      expect(registration).toHaveBeenCalledTimes(told ? 0 : 1);
    },
  );
});
