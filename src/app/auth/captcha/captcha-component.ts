import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { AlertService } from '../../core/alerts';
import { AppSettingsStateService, AppStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { SmartCaptchaService } from '../../shell/captcha';

/** The invisible check in front of every request for a confirmation code. */
@Component({
  selector: 'app-captcha',
  template: '<div #container></div>',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CaptchaComponent {
  /** Adding a phone follows the app's settings, a login those of the login. */
  readonly isFromProfile = input(false);
  /** The token of a check that was passed: one, however often it was started meanwhile. */
  readonly nextEvent = output<string>();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private readonly appState = inject(AppStateService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly service = inject(SmartCaptchaService);
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly destroyRef = inject(DestroyRef);
  private captchaWidgetId: number | null = null;
  private isAwaited = false;

  isEnabled(): boolean {
    return !!(this.isFromProfile()
      ? this.appSettings.addPhoneCaptchaEnabled
      : this.appState.loginSettings?.smart_captcha_enabled);
  }

  /** Prepares the check, so that it is quick when it is needed. */
  async init(): Promise<void> {
    if (!this.isEnabled()) return;
    await this.render().catch((error: unknown) => console.error(error)); // `execute` tries again
  }

  /** Starts the check. Answers false, and tells the guest, when it can't be had: then no code may be asked for. */
  async execute(): Promise<boolean> {
    this.isAwaited = true;
    try {
      const captcha = await this.service.load();
      captcha.execute(this.captchaWidgetId ?? (await this.render()));
      return true;
    } catch (error) {
      console.error(error);
      void this.alerts.error(this.texts.getVariable('apiHelper.checkConnectionWarning'));
      return false;
    }
  }

  private async render(): Promise<number> {
    const container = this.container().nativeElement;
    const captcha = await this.service.load();
    const widgetId = captcha.render(container, {
      sitekey: this.siteKey(),
      hl: 'ru',
      invisible: true,
      hideShield: true,
    });
    captcha.subscribe(widgetId, 'success', (token) => {
      if (this.isAwaited && !this.destroyRef.destroyed) this.nextEvent.emit(token);
      this.isAwaited = false;
      captcha.reset(); // the next check gives a new token
    });
    return (this.captchaWidgetId = widgetId);
  }

  private siteKey(): string {
    const settings = this.isFromProfile()
      ? this.appSettings.addPhoneCaptchaSiteKey
      : this.appState.loginSettings?.smart_captcha_site_key;
    return settings ?? '';
  }
}
