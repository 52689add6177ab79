import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { GlobalWindow, loadScript } from '../../core/platform';

/** What the captcha service's script publishes on the page, as far as we use it. */
export interface SmartCaptcha {
  render(container: HTMLElement, options: CaptchaOptions): number;
  subscribe(widgetId: number, event: 'success', handler: (token: string) => void): () => void;
  execute(widgetId: number): void;
  reset(): void;
}

interface CaptchaOptions {
  sitekey: string;
  hl: 'ru';
  invisible: true;
  hideShield: true;
}

/** Fetches the captcha's script when a login first needs it. */
@Injectable({ providedIn: 'root' })
export class SmartCaptchaService {
  private readonly page = inject(GlobalWindow) as Window & { smartCaptcha?: SmartCaptcha };
  private loading?: Promise<void>;

  async load(): Promise<SmartCaptcha> {
    if (!this.page.smartCaptcha) {
      this.loading ??= loadScript(this.page, DEPLOYMENT.captchaScriptUrl);
      await this.loading.finally(() => (this.loading = undefined));
    }
    if (!this.page.smartCaptcha) throw new Error('The captcha script has not published its object');
    return this.page.smartCaptcha;
  }
}
