import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { delay, filter } from 'rxjs';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { injectSheet } from '../../core/modals';
import { AreasService } from '../../core/areas';
import { LoginCloseResult } from '../../core/platform';
import { ApiService, type LoginMode, type VkIdAuthPayload, type VkIdState } from '../../core/server';
import { VarTextPipe } from '../../core/texts';
import { trackVisit } from '../../shell/events';
import { VkIdService } from '../../shell/vk-id';
import { LockedDirective } from '../../ui/field';
import { LoginPageActiveModeHeaderPipe } from '../../ui/login';
import { SheetComponent } from '../../ui/sheet';
import { CaptchaComponent } from '../captcha/captcha-component';
import type { SentCode } from '../code-requests/login-state-service';
import { ConsentsComponent } from '../login-parts/consents-component';
import { SkeletonInputComponent } from '../login-parts/skeleton-input-component';
import { LoginModeEmailComponent } from './login-mode-email-component';
import { LoginModePhoneComponent } from './login-mode-phone-component';
import { LoginModeVkComponent } from './login-mode-vk-component';
import { LoginPageBase } from './login-page-base';

/** After so long a tap calls VK's app again. */
const VK_COMES_WITHIN_MS = 10_000;

/** Starts a login by phone, e-mail or VK ID. Closes with true once the guest is logged in. */
@trackVisit('login-page-modal')
@Component({
  selector: 'app-login-page',
  imports: [
    CaptchaComponent,
    ConsentsComponent,
    IonSpinner,
    LockedDirective,
    LoginModeEmailComponent,
    LoginModePhoneComponent,
    LoginModeVkComponent,
    LoginPageActiveModeHeaderPipe,
    SheetComponent,
    SkeletonInputComponent,
    VarTextPipe,
  ],
  templateUrl: './login-page.html',
  host: { '(document:visibilitychange)': 'vkCalledAt = 0' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LoginPage extends LoginPageBase {
  private readonly sheet = injectSheet<'LoginPage'>();
  /** Part of what the sheet takes; nothing here depends on it. */
  readonly isFromOrder = input(false);

  private readonly api = inject(ApiService);
  private readonly vkId = inject(VkIdService);
  private readonly areas = inject(AreasService);

  protected readonly vkIdState = signal<VkIdState | null>(null);
  /** 0 as soon as VK's app has covered ours, or has answered. */
  protected vkCalledAt = 0;
  private readonly phoneMode = viewChild(LoginModePhoneComponent);
  private readonly emailMode = viewChild(LoginModeEmailComponent);

  protected readonly isEmailDividerVisible = computed(() => {
    const { login_email_enabled, login_phone_enabled, login_vk_enabled } = this.appState.loginSettings ?? {};
    return !!login_email_enabled && !!(login_vk_enabled || login_phone_enabled);
  });
  protected readonly isVkDividerVisible = computed(() => {
    const { login_email_enabled, login_phone_enabled, login_vk_enabled } = this.appState.loginSettings ?? {};
    return !!login_vk_enabled && !!login_email_enabled !== !!login_phone_enabled;
  });

  constructor() {
    super();
    this.appState.loginSettings$
      .pipe(
        filter((settings) => !!settings && !this.appState.loginActiveMode),
        takeUntilDestroyed(),
      )
      .subscribe((settings) => this.changeActiveMode(settings?.login_email_enabled ? 'email' : 'phone'));
    this.vkId.authSuccessEvent$
      .pipe(delay(this.delayTime), takeUntilDestroyed())
      .subscribe((payload) => void this.handleSuccessAuth(payload));
    effect(() => {
      const captcha = this.captcha();
      if (this.vkIdState() && captcha) untracked(() => void captcha.init()); // the fresh settings are here
    });
    void this.initAuthSettings();
    void this.checkAuthTimeMsToGoConfirm();
  }

  protected changeActiveMode(mode: LoginMode): void {
    if (mode === this.appState.loginActiveMode) return;
    void this.appState.setLoginActiveMode(mode);
    setTimeout(() => this.focusInput(), this.delayTime);
  }

  /** On a phone: through the app of VK, or its page. */
  protected async authVkId(): Promise<void> {
    if (Date.now() - this.vkCalledAt < VK_COMES_WITHIN_MS) return;
    this.vkCalledAt = Date.now();
    try {
      const result = await this.vkId.auth(this.vkIdState()!);
      if (result?.error === 'Canceled by user') return;
      if (!result?.success || !result.data) throw new Error(result?.error ?? 'VK ID cannot be used here');
      const { code, state, redirectURI, deviceId } = result.data;
      this.vkId.sendAuthSuccessEvent({
        code,
        state,
        redirectURI: redirectURI ?? undefined,
        type: 'code_v2',
        device_id: deviceId,
      });
    } catch (error) {
      console.error(error);
      // the guest may have gone on meanwhile, and would take it for a failure of that
      if (!this.isGettingCode() && this.modals.getTopName() === 'LoginPage') await this.vkId.showError();
    } finally {
      this.vkCalledAt = 0;
    }
  }

  protected override focusInput(): void {
    const field =
      this.appState.loginActiveMode === 'email'
        ? this.emailMode()?.inputEmailElement()
        : this.phoneMode()?.inputPhoneComponent().inputPhoneElement();
    field?.nativeElement.focus();
  }

  protected override requestCode(captchaToken: string): Promise<SentCode | null> {
    return this.codes.fetchLoginConfirmationCode(this.recipient(), captchaToken);
  }

  protected override async loginConfirm({ phone, email, authTimeMs }: SentCode): Promise<void> {
    const inputs = { phone, email, authTimeMs };
    const result = await this.openLoginConfirmModal(inputs, 'large-height', this.closeLoggedIn);
    if (result === LoginCloseResult.CHANGE_NUMBER) return;
    if (result === LoginCloseResult.CHANGE_ACTIVE_MODE) {
      this.changeActiveMode(this.appState.loginActiveMode === 'email' ? 'phone' : 'email');
      return;
    }
    await this.finish(result);
  }

  private async initAuthSettings(): Promise<void> {
    try {
      const [loginSettings, vkIdState] = await Promise.all([
        this.api.getLoginSettings(),
        this.api.vkIdState(),
      ]);
      this.appState.setLoginSettings(loginSettings);
      this.vkIdState.set(vkIdState);
      this.appState.setConfirmationCodeSettingsLoading(false);
    } catch (error) {
      console.error(error);
      if (this.isGettingCode()) return; // the settings of last time serve well enough
      await this.alerts.error(error);
      this.appState.setConfirmationCodeSettingsLoading(false);
      await this.sheet.close();
    }
  }

  private async handleSuccessAuth(vkIdAuthPayload: VkIdAuthPayload): Promise<void> {
    const result = await this.openLoginConfirmModal({ vkIdAuthPayload }, 'small-height', this.closeLoggedIn);
    // VK refused: the guest stays here to log in some other way, or again with a fresh state
    if (result === LoginCloseResult.SKIP) await this.initAuthSettings();
    else if (result !== LoginCloseResult.CHANGE_NUMBER) await this.finish(result);
  }

  /** The guest has asked for the code, or is typing it. */
  private isGettingCode(): boolean {
    return this.disableNextButton() || this.isSending() || this.isUnderCode();
  }

  private readonly closeLoggedIn = () => this.sheet.close(true);

  private async finish(result: LoginCloseResult | undefined): Promise<void> {
    if (result !== LoginCloseResult.UPDATE) return this.sheet.close(false);
    await this.closeLoggedIn();
    await this.appState.setLoginActiveMode(null); // not before: the sheet shows the field of this mode until it is gone
    await this.areas.call('askToAcceptMessages');
  }
}
