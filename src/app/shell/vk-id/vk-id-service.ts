import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { UrlParseService } from '../../core/environment';
import { GlobalWindow, PlatformService } from '../../core/platform';
import { ApiService, type VkIdAuthPayload, type VkIdState } from '../../core/server';
import { VkId, type VkIdAuthResult } from './vk-id';

const SCOPE = ['email', 'phone'];
/** The parameters with which VK ID sends the browser back. */
const RETURN_PARAMETERS = ['type', 'code', 'state', 'device_id'] as const;

/** What the app needs for a login with a VK ID account: in a browser through its button, on a phone through its app. */
@Injectable({ providedIn: 'root' })
export class VkIdService {
  private readonly window = inject(GlobalWindow);
  private readonly platform = inject(PlatformService);
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly pageAddress = inject(UrlParseService);
  private readonly successes = new Subject<VkIdAuthPayload>();
  private afterAuthAction: (() => void) | null = null;

  readonly authSuccessEvent$ = this.successes.asObservable();

  /** Whether the server offers this login, and this page has the settings for it. */
  async getIsVkSettingsValid(): Promise<boolean> {
    const { login_vk_enabled } = await this.api.getLoginSettings();
    return login_vk_enabled === true && this.hasPageSettings();
  }

  /** Whether this page names the brand's application at VK, and on a phone its secret, too. */
  hasPageSettings(): boolean {
    const { VK_ID_CLIENT_ID: id, VK_ID_CLIENT_SECRET: secret } = this.window;
    const isNative = this.platform.isNativePlatform();
    if (id && (secret || !isNative)) return true;
    console.error(`VK_ID_CLIENT_ID ${isNative ? 'or VK_ID_CLIENT_SECRET ' : ''}is not defined`);
    return false;
  }

  /** Draws the login button in a browser. */
  async initSdk(vkIdState: VkIdState, container: HTMLElement): Promise<void> {
    if (this.platform.isNativePlatform() || !(await this.getIsVkSettingsValid())) return;
    const { origin, search } = this.window.location;
    const { drawOneTapButton } = await import('./vk-id-web-sdk');
    await drawOneTapButton(this.window, container, {
      app: Number(this.window.VK_ID_CLIENT_ID),
      redirectUrl: origin + search,
      codeChallenge: vkIdState.code_challenge,
      state: vkIdState.state,
      scope: SCOPE.join(' '),
    });
  }

  /**
   * Logs in through the phone's VK ID app; null where that is not possible. The app opens at once: the sheet that offers
   * this has just asked the server whether it may. It may answer by a link alone, or not at all.
   */
  async auth(vkIdState: VkIdState): Promise<VkIdAuthResult | null> {
    if (!this.platform.isNativePlatform() || !this.hasPageSettings()) return null;
    return VkId.auth({
      clientId: this.window.VK_ID_CLIENT_ID ?? '',
      clientSecret: this.window.VK_ID_CLIENT_SECRET ?? '',
      state: vkIdState.state,
      codeChallenge: vkIdState.code_challenge,
      scope: SCOPE,
    });
  }

  /**
   * When the guest comes back from VK ID, moves its parameters from the page's query into the route. This loads the
   * page again.
   */
  checkSearchParams(): void {
    const { origin, pathname, search } = this.window.location;
    const query = new URLSearchParams(search);
    const payload = readPayload(query);
    if (!payload) return;
    RETURN_PARAMETERS.forEach((name) => query.delete(name));
    const rest = String(query) && `?${query}`;
    this.window.location.replace(`${origin}${pathname}${rest}#/?${new URLSearchParams({ ...payload })}`);
  }

  getPayload(hash = this.window.location.hash): VkIdAuthPayload | null {
    return readPayload(new URLSearchParams(hash.split('?')[1]));
  }

  /** VK ID's answer works only once, and the page may be loaded again with it. */
  removePayload(): void {
    const isBack = this.getPayload() ?? readPayload(new URLSearchParams(this.window.location.search));
    if (isBack) RETURN_PARAMETERS.forEach((name) => this.pageAddress.removeParam(name));
  }

  sendAuthSuccessEvent(event: VkIdAuthPayload): void {
    this.successes.next(event);
  }

  /** Keeps what is to be done after the login. There is one such action: a new one replaces it. */
  setAfterAuthAction(action: () => void): void {
    this.afterAuthAction = action;
  }

  getAfterAuthAction(): (() => void) | null {
    return this.afterAuthAction;
  }

  /** Takes another VK ID application if the page's address names one. */
  setQueryParams(): void {
    const clientId = this.pageAddress.getQueryParam('vkIdClientId');
    if (clientId && !this.window.WEB_MO) this.window.VK_ID_CLIENT_ID = clientId;
  }

  showError(): Promise<boolean> {
    return this.alerts.error('Не удалось авторизоваться. Попробуйте еще раз.');
  }
}

function readPayload(query: URLSearchParams): VkIdAuthPayload | null {
  const [type, code, state, device_id] = RETURN_PARAMETERS.map((name) => query.get(name));
  return type && code && state && device_id ? { type, code, state, device_id } : null;
}
