import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  type OnInit,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { delay, filter, interval, map, startWith, switchMap, type Subscription } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { injectSheet, ModalCtrlService } from '../../core/modals';
import { LoginCloseResult } from '../../core/platform';
import { ApiService } from '../../core/server';
import { AppSettingsStateService, AppStateService } from '../../core/store';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { MaskDirective } from '../../ui/mask';
import { SheetComponent } from '../../ui/sheet';
import { LoginSuccessService } from '../after-login/login-success-service';
import { CaptchaComponent } from '../captcha/captcha-component';
import {
  LoginRegistrationUtilsService,
  type Recipient,
  secondsSince,
} from '../code-requests/login-registration-utils-service';
import { LoginStateService } from '../code-requests/login-state-service';
import { ButtonChangeModeLoginComponent } from '../login-parts/button-change-mode-login-component';
import { injectIsLeaving } from '../login-parts/is-leaving';
import { SkeletonInputComponent } from '../login-parts/skeleton-input-component';
import { TextDividerComponent } from '../login-parts/text-divider-component';
import { BtnChangeValueComponent } from './btn-change-value-component';
import { BtnGetCodeComponent } from './btn-get-code-component';
import { CodeTimerComponent } from './code-timer-component';
import { LoginConfirmMessagesComponent } from './login-confirm-messages-component';

const DELAY_MS = 500;

type Confirmation = Recipient & { codeId: string; code: string };

/** Takes the confirmation code, and logs in or adds the phone with it. What it closes with tells how to go on. */
@trackVisit('login-confirm-modal')
@Component({
  selector: 'app-login-confirm-page',
  imports: [
    BtnChangeValueComponent,
    BtnGetCodeComponent,
    ButtonChangeModeLoginComponent,
    CaptchaComponent,
    CodeTimerComponent,
    LoginConfirmMessagesComponent,
    MaskDirective,
    SheetComponent,
    SkeletonInputComponent,
    TextDividerComponent,
    VarTextPipe,
  ],
  templateUrl: './login-confirm-page.html',
  styleUrl: './login-confirm-page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginConfirmPage implements OnInit {
  readonly phone = input('');
  readonly email = input('');
  /** When the code was sent: milliseconds. */
  readonly authTimeMs = input<string | number>();
  /** A phone is added to the profile of a buyer who is logged in. */
  readonly isFromProfile = input(false);

  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalCtrlService);
  private readonly sheet = injectSheet<'LoginConfirmPage'>();
  protected readonly codes = inject(LoginStateService);
  private readonly utils = inject(LoginRegistrationUtilsService);
  private readonly success = inject(LoginSuccessService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly isLeaving = injectIsLeaving();
  protected readonly appState = inject(AppStateService);

  private readonly settings = toSignal(
    this.appState.confirmationCodeSettings$.pipe(filter((sent) => !!sent)),
  );
  private readonly codeLength = computed(() => this.settings()?.codeLength ?? 0);
  /** The digits stand apart. */
  protected readonly mask = computed(() => Array(this.codeLength()).fill('*').join(' '));

  protected readonly inputCode = signal('');
  private readonly code = computed(() => this.inputCode().replace(/\D/g, ''));
  private readonly isLoggingIn = signal(false);
  protected readonly isConfirmEnabled = computed(
    () => this.code().length === this.codeLength() && !this.isLoggingIn(),
  );

  /** Each new code hides the field for a moment, so that the guest sees that something has changed. */
  protected readonly isFieldShown = toSignal(
    this.appState.confirmationCodeSettings$.pipe(
      filter((sent) => !!sent),
      switchMap(() =>
        this.appState.confirmationCodeSettingsLoading$.pipe(
          delay(DELAY_MS),
          map((isLoading) => !isLoading),
          startWith(false),
        ),
      ),
    ),
    { initialValue: false },
  );
  private readonly field = viewChild<ElementRef<HTMLInputElement>>('field');
  /** While the sheet slides in, the field can't keep the focus. */
  private readonly hasEntered = signal(false);
  private readonly captcha = viewChild(CaptchaComponent);

  protected readonly intervalCounter = signal(0);
  protected readonly showTimer = signal(true);
  private countdown?: Subscription;

  protected readonly isOtherModeEnabled = computed(() => {
    const { loginActiveMode, loginSettings } = this.appState;
    const isOtherEnabled =
      loginActiveMode === 'email' ? loginSettings?.login_phone_enabled : loginSettings?.login_email_enabled;
    return !this.isFromProfile() && !!isOtherEnabled;
  });

  constructor() {
    effect(() => {
      if (this.field() && this.hasEntered()) untracked(() => this.isLoggingIn() || this.focusField());
    });
    afterNextRender(() => void this.captcha()?.init());
  }

  protected ionViewDidEnter(): void {
    this.hasEntered.set(true);
  }

  ngOnInit(): void {
    this.setCodeWaitTimer(this.authTimeMs());
  }

  protected async loginConfirm(): Promise<void> {
    if (!this.isConfirmEnabled()) return; // the second tap of two
    this.isLoggingIn.set(true);
    try {
      await (this.isFromProfile() ? this.fetchBuyerAddPhone() : this.fetchLogin());
    } catch (error) {
      this.inputCode.set('');
      void this.alerts.error(error).then(() => this.focusField());
    } finally {
      this.isLoggingIn.set(false);
    }
  }

  /** Through the captcha where there is one: its token then comes to `getConfirmCode`. */
  protected async getConfirmCodeHandler(): Promise<void> {
    if (this.captcha()?.isEnabled()) await this.captcha()?.execute();
    else await this.getConfirmCode();
  }

  protected async getConfirmCode(captchaToken = ''): Promise<void> {
    if (this.showTimer() || this.codes.isAsking) return; // the second tap of two
    const [phone, email] = [this.phone(), this.email()];
    try {
      const sentCode = await (this.isFromProfile()
        ? this.codes.fetchPhoneConfirmationCode(phone, captchaToken)
        : this.codes.fetchLoginConfirmationCode({ phone, email }, captchaToken));
      if (!sentCode || this.isLeaving()) return;
      this.appState.setConfirmationCodeSettings(sentCode.settings);
      this.setCodeWaitTimer();
    } catch (error) {
      if (!this.isLeaving()) await this.alerts.error(error);
    }
  }

  protected changeNumberEvent(): void {
    this.goBack(LoginCloseResult.CHANGE_NUMBER);
  }

  protected changeActiveMode(): void {
    this.goBack(LoginCloseResult.CHANGE_ACTIVE_MODE);
  }

  private focusField(): void {
    this.field()?.nativeElement.focus();
  }

  /** Not while the server looks at the code: the guest may be logged in a moment later. */
  private goBack(result: LoginCloseResult): void {
    if (!this.isLoggingIn()) void this.sheet.close(result);
  }

  /** Follows the clock: a phone that shows its messages meanwhile stops our timers. */
  private setCodeWaitTimer(sentAtMs?: string | number): void {
    const wait = this.utils.cacheTimeAuthRestriction;
    const passed = secondsSince(sentAtMs);
    const seconds = passed < wait ? wait - passed : wait;
    const endsAt = Date.now() + seconds * 1000;
    this.intervalCounter.set(seconds);
    this.showTimer.set(true);
    this.countdown?.unsubscribe();
    this.countdown = interval(1000)
      .pipe(
        map(() => Math.round((endsAt - Date.now()) / 1000)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((left) => {
        this.intervalCounter.set(left);
        if (left > 0) return;
        this.showTimer.set(false);
        this.countdown?.unsubscribe();
      });
  }

  private async fetchLogin(): Promise<void> {
    const confirmation = this.confirmation(); // the guest may change the code in the field meanwhile
    const request = this.utils.getPayloadRegistration(confirmation);
    const { registration_required: isNew } = await this.api.login(request);
    if (isNew && this.isLeaving()) return; // the guest has left, and can come back with the same code
    if (isNew && this.appSettings.show_registration_profile) {
      await this.openRegistration(confirmation);
      return;
    }
    if (isNew) await this.api.registration(request);
    await this.success.onLoginSuccess({ reloadMenu: true });
    await this.sheet.close(LoginCloseResult.UPDATE);
  }

  private async openRegistration(confirmation: Confirmation): Promise<void> {
    const onLeaving = (isRegistered: unknown) =>
      isRegistered === true && void this.sheet.close(LoginCloseResult.UPDATE);
    const options = {
      cssClass: 'large-height',
      showBackdrop: false,
      backdropDismiss: false, // a tap to be rid of the keyboard must not cost what was typed
      onLeaving,
    } as const;
    const isRegistered = await this.modals.openModal('RegistrationPage', options, confirmation);
    await this.sheet.close(isRegistered === true ? LoginCloseResult.UPDATE : undefined);
  }

  private async fetchBuyerAddPhone(): Promise<void> {
    const { phone, codeId, code } = this.confirmation();
    await this.api.buyerAddPhone({ phone, codeId, code });
    await this.sheet.close(LoginCloseResult.UPDATE);
  }

  private confirmation(): Confirmation {
    const codeId = this.settings()?.codeId ?? '';
    return { phone: this.phone(), email: this.email(), codeId, code: this.code() };
  }
}
