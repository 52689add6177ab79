import { computed, Directive, effect, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { delay, take } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { answerOf, ModalCtrlService, type SheetHeight, type SheetInputs } from '../../core/modals';
import { LoginCloseResult } from '../../core/platform';
import { AppSettingsStateService, AppStateService } from '../../core/store';
import { ValidateService } from '../../core/validation';
import { CaptchaComponent } from '../captcha/captcha-component';
import type { Recipient } from '../code-requests/login-registration-utils-service';
import { LoginStateService, type SentCode } from '../code-requests/login-state-service';
import { injectIsLeaving } from '../login-parts/is-leaving';

const NEXT_LOCK_MS = 5000;

/** What the sheets have in common that take a phone number and have a confirmation code sent to it. */
@Directive()
export abstract class LoginPageBase {
  protected readonly appState = inject(AppStateService);
  private readonly appSettings = inject(AppSettingsStateService);
  protected readonly modals = inject(ModalCtrlService);
  protected readonly codes = inject(LoginStateService);
  protected readonly alerts = inject(AlertService);
  private readonly validate = inject(ValidateService);
  private readonly isLeaving = injectIsLeaving();

  protected readonly delayTime = 500;
  protected readonly inputPhone = signal('');
  protected readonly inputEmail = signal('');
  protected readonly isAgreementSelected = signal(false);
  protected readonly disableNextButton = signal(false);
  /** Until the guest has closed the sheet for the code, or what tells that there is none. */
  protected readonly isSending = signal(false);
  protected readonly authSettingsLoading = toSignal(
    this.appState.confirmationCodeSettingsLoading$.pipe(delay(this.delayTime)),
    { initialValue: true },
  );
  protected readonly captcha = viewChild(CaptchaComponent);
  /** While the sheet slides in, a field can't keep the focus. */
  private readonly hasEntered = signal(false);
  private unlocking?: ReturnType<typeof setTimeout>;

  protected readonly phone = computed(() => this.inputPhone().replace(/\D/g, ''));
  /** Without what the guest has begun to type for the other way of logging in. */
  protected readonly recipient = computed<Recipient>(() =>
    this.appState.loginActiveMode === 'email'
      ? { phone: '', email: this.inputEmail() }
      : { phone: this.phone(), email: '' },
  );
  protected readonly isPhoneValid = computed(
    () => this.appState.loginActiveMode === 'email' || this.validate.validate(this.inputPhone()),
  );
  protected readonly isAgreementValid = computed(
    () => !this.appSettings.formPersonalDataEnabled || this.isAgreementSelected(),
  );
  protected readonly isNextEnabled = computed(
    () =>
      !this.authSettingsLoading() && // until then there is neither field nor captcha
      !this.isSending() && // a second code would make the first one useless, whose answer is only late
      this.isPhoneValid() &&
      this.isAgreementValid() &&
      !this.disableNextButton(),
  );

  constructor() {
    this.appSettings.formPersonalDataDefault$
      .pipe(take(1))
      .subscribe((isSelected) => this.isAgreementSelected.set(!!isSelected));
    effect(() => {
      if (this.authSettingsLoading() || !this.hasEntered()) return;
      setTimeout(() => this.isUnderCode() || this.focusInput()); // once the field is drawn
    });
  }

  protected ionViewDidEnter(): void {
    this.hasEntered.set(true);
  }

  protected abstract focusInput(): void;
  /** Has a code sent to whoever the guest has typed. */
  protected abstract requestCode(captchaToken: string): Promise<SentCode | null>;
  /** Lets the guest type the code, and acts on how that ended. */
  protected abstract loginConfirm(sentCode: SentCode): Promise<void>;

  protected async clickNext(): Promise<void> {
    if (!this.isNextEnabled()) return; // the second tap of two
    this.lockNextButton(); // not until the captcha's token: a guest who closes the captcha gets none
    if (!this.captcha()?.isEnabled()) await this.sendConfirmationCode();
    else if (!(await this.captcha()?.execute())) this.disableNextButton.set(false);
  }

  protected async sendConfirmationCode(captchaToken = ''): Promise<void> {
    this.lockNextButton();
    await this.goToCode(this.requestCode(captchaToken));
  }

  /** A guest who closed the sheet and comes back types the code that they already have, or that is on its way. */
  protected async checkAuthTimeMsToGoConfirm(): Promise<void> {
    await this.goToCode(this.codes.findNewest());
  }

  private async goToCode(asked: Promise<SentCode | null>): Promise<void> {
    this.isSending.set(this.codes.isAsking);
    try {
      const code = await asked.catch((refusal: unknown) => this.findFormerCode(refusal));
      if (!code || this.isLeaving()) return;
      this.appState.setConfirmationCodeSettings(code.settings);
      await this.appState.setLoginActiveMode(code.mode);
      await this.loginConfirm(code);
    } finally {
      this.isSending.set(false);
    }
  }

  /** The server may refuse a second code so soon: a guest who came back and changed nothing types the first one. */
  private async findFormerCode(refusal: unknown): Promise<SentCode | null> {
    if (this.isLeaving()) return null;
    await this.alerts.error(refusal);
    const { phone, email } = this.recipient();
    const code = await this.codes.find(email ? 'email' : 'phone');
    return code?.phone === phone && code.email === email ? code : null;
  }

  private lockNextButton(): void {
    clearTimeout(this.unlocking);
    this.disableNextButton.set(true);
    this.unlocking = setTimeout(() => this.disableNextButton.set(false), NEXT_LOCK_MS);
  }

  /** The guest is typing the code, in the sheet above. */
  protected isUnderCode(): boolean {
    return this.modals.getOpenModals().includes('LoginConfirmPage');
  }

  /** Once the code was right, this sheet closes together with the one above. */
  protected async openLoginConfirmModal(
    inputs: SheetInputs<'LoginConfirmPage'>,
    cssClass: SheetHeight,
    close: () => Promise<void>,
  ): Promise<LoginCloseResult | undefined> {
    if (this.isUnderCode()) return LoginCloseResult.CHANGE_NUMBER; // the guest is logging in by the other way already
    const options = {
      cssClass,
      showBackdrop: cssClass !== 'large-height', // over a sheet of the same height the page is dark already
      onLeaving: (result: unknown) => result === LoginCloseResult.UPDATE && void close(),
    };
    return answerOf(await this.modals.openModal('LoginConfirmPage', options, inputs));
  }
}
