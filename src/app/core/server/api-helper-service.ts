import { inject, Injectable } from '@angular/core';
import { filter, type Subscription } from 'rxjs';
import { AlertService } from '../alerts/alert-service';
import { ToastControllerService } from '../alerts/toast-controller-service';
import { ApiSettingsService } from '../environment/api-settings-service';
import { AuthService } from '../identity/auth-service';
import { HttpFailure } from '../network/http-exchange';
import { NetworkStateService } from '../network/network-state-service';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { NetworkStatus } from '../platform/status';
import { InitializableService } from '../start/initializable-service';
import { StorageService } from '../storage/storage-service';
import { AppStateService } from '../store/app/app-state-service';
import { plainText } from '../texts/plain-text';
import { VariablesStateService } from '../texts/variables-state-service';
import { HttpService } from './http-service';
import { isRefusal } from './is-refusal';
import { readerOf } from './reader-of';
import type { ApiReply, ConnectionWarning } from './records';
import { ReplyCache } from './reply-cache';

export interface CachedRequest<Reply = unknown> {
  /** The endpoint's name. */
  url: string;
  requestData?: unknown;
  /** Asks the server also when there is a stored reply, unless the phone is offline. */
  force?: boolean;
  /** Also keeps the reply as the endpoint's copy for times without a connection. */
  setForOffline?: boolean;
  /** Tells a stored reply that does not serve any more, although it has not expired. */
  isOld?: (stored: Reply) => boolean;
}

const ORGANISATION_IS_GONE = 'Организация не найдена';
/** With one of these errors the server says that it does not know this client any more. Only a new start helps. */
const ENDS_THE_SESSION = ['Требуется очистка кеша', 'Ошибка авторизации', 'Покупатель организации не найден'];
const RELOADS_BY_ITSELF_MS = 5000;
/** What a reply that is no success tells the guest; the server may write it as HTML, or one text for each field. */
const wordsOf = (reply: unknown) =>
  plainText(textsIn((reply as ApiReply | null | undefined)?.error_description).join('\n'));
const textsIn = (sent: unknown): string[] =>
  sent && typeof sent === 'object' ? Object.values(sent).flatMap(textsIn) : [String(sent ?? '')];
/** The answer of a call after which the app is loaded anew. */
const never = () => new Promise<never>(() => undefined);

/**
 * All calls to the platform's server go through here. It adds the headers, tells success from refusal, ends the session
 * on certain errors, and stores replies.
 */
@Injectable({ providedIn: 'root' })
export class ApiHelperService extends InitializableService {
  private readonly http = inject(HttpService);
  private readonly settings = inject(ApiSettingsService);
  private readonly auth = inject(AuthService);
  private readonly platform = inject(PlatformService);
  private readonly page = inject(GlobalWindow);
  private readonly network = inject(NetworkStateService);
  private readonly toasts = inject(ToastControllerService);
  private readonly alerts = inject(AlertService);
  private readonly texts = inject(VariablesStateService);
  private readonly replies = inject(ReplyCache);
  private readonly storage = inject(StorageService);
  private readonly appState = inject(AppStateService);

  private apiUrl = '';
  private defaultApiUrl = '';
  private isAlreadyReloading = false;
  private networkReports?: Subscription;
  private visit = new AbortController();

  constructor() {
    super('ApiHelperService', [inject(AuthService), inject(PlatformService)]);
    this.page.addEventListener('pagehide', () => {
      this.visit.abort();
      this.visit = new AbortController();
    });
  }

  getApiUrl(): string {
    return this.apiUrl;
  }

  /**
   * Answers with a successful reply. Fails with the server's refusal, or with a `ConnectionWarning` when no answer
   * came. After an error that ends the session it never settles, because the app is loaded anew.
   */
  async post<Reply extends ApiReply>(endpoint: string, body?: unknown, isDefaultUrl = false): Promise<Reply> {
    const url = (isDefaultUrl ? this.defaultApiUrl : this.apiUrl) + endpoint;
    const reader = readerOf(endpoint);
    const reply = await this.settle<Reply>(url, this.http.post({ url, data: body, headers: this.headers() }));
    if (reply.success === true) return (await reader)(reply) as Reply;

    const error = reply.error_description!;
    if (error === ORGANISATION_IS_GONE) {
      void this.auth.logoutWithReload(this.texts.getVariable('apiHelper.organizationNotExistErrorMessage'));
      return never();
    }
    if (ENDS_THE_SESSION.includes(error)) {
      void this.logoutReloadApp(true, true, true);
      return never();
    }
    throw reply;
  }

  /** Like `post`, but a refusal never ends the session. */
  async get<Reply extends ApiReply>(endpoint: string): Promise<Reply> {
    const url = this.apiUrl + endpoint;
    const reader = readerOf(endpoint);
    const answer = this.http.get<Reply>({ url, headers: this.headers(), cache: 'no-store' });
    const reply = await this.settle<Reply>(url, answer);
    if (reply.success === true) return (await reader)(reply) as Reply;
    throw reply;
  }

  /** A post for which a stored reply to the same request may serve. */
  async postCached<Reply extends ApiReply>(request: CachedRequest<Reply>): Promise<Reply> {
    const { url, requestData, force = false, setForOffline = false } = request;
    if (!force || this.network.getNetworkStatus() === NetworkStatus.Error) {
      const stored = await this.stored<Reply>(url, requestData);
      if (stored && !request.isOld?.(stored)) return stored;
    }

    const keep = this.replies.keeper(url, requestData, setForOffline);
    const reply = await this.post<Reply>(url, requestData);
    keep(reply);
    return reply;
  }

  /** The stored reply to the same request, unless it has expired. Asks nobody. */
  async stored<Reply extends ApiReply>(url: string, requestData: unknown): Promise<Reply | undefined> {
    const entry = await this.replies.find(url, requestData);
    return entry && ((await readerOf(url))(entry.response) as Reply);
  }

  /** Logs out and starts anew after a fatal error, once however many calls fail. */
  async logoutReloadApp(clearStorage = false, showAlert = false, reloadByItself = false): Promise<void> {
    if (this.isAlreadyReloading) return;
    this.isAlreadyReloading = true;
    if (showAlert) await this.warnOfReload(reloadByItself).catch(console.error);
    if (clearStorage) {
      await this.storage.clear().catch(console.error);
      // stored again, so that the guest need not choose the country once more
      void this.appState.setOrganizationId(this.appState.getOrganizationId());
    }
    await this.auth.logoutWithReload();
  }

  protected override async doInit(): Promise<void> {
    await this.settings.prepareApiSettings();
    this.apiUrl = this.settings.getUrl();
    this.defaultApiUrl = this.settings.getDefaultUrl();
    this.initResolve();
  }

  private headers(): Record<string, string> {
    return {
      Authorization: this.auth.getToken(),
      OrganizationId: this.page.ORGANIZATION_ID ?? '',
      AppVersion: this.platform.appVersion,
      OsPlatform: this.platform.platform,
      OsVersion: this.platform.version,
    };
  }

  /**
   * Answers with the server's reply, whatever it says. A refusal always has a reason that the guest can read. An empty
   * reply counts as none: nobody knows what the server has done.
   */
  private async settle<Reply extends ApiReply>(url: string, exchange: Promise<Reply | null>): Promise<Reply> {
    const { signal: visit } = this.visit;
    await exchange.catch(() => undefined);
    this.reportNetwork();
    let answer: HttpFailure | undefined;
    try {
      const reply = await exchange;
      if (reply && reply.success !== true)
        reply.error_description = wordsOf(reply) || this.texts.getVariable('global.baseErrorText');
      if (reply) return reply;
    } catch (failure) {
      if (failure instanceof HttpFailure && failure.status === 401 && this.auth.isLogged()) {
        void this.logoutReloadApp(false, true, true);
        return never();
      }
      if (failure instanceof HttpFailure && failure.status) answer = failure;
    }
    const error_description =
      wordsOf(answer?.cause) || this.texts.getVariable('apiHelper.checkConnectionWarning');
    const { status, cause } = answer ?? {};
    // Some servers refuse with a status of their own: then nothing has been done, and nobody need wonder.
    const refusal = status && status < 500 && isRefusal(cause) && { success: false };
    throw {
      error_description,
      url,
      ...refusal,
      ...(status ? { status } : { visit }),
    } satisfies ConnectionWarning;
  }

  /** Tells the guest when the network is bad, from the first call on. */
  private reportNetwork(): void {
    const isBad = (status: NetworkStatus) => status !== NetworkStatus.Ok;
    const tell = (status: NetworkStatus) => this.toasts.apiErrMessage$.next(status);
    if (this.networkReports) [this.network.getNetworkStatus()].filter(isBad).forEach(tell);
    else this.networkReports = this.network.networkStatus().pipe(filter(isBad)).subscribe(tell);
  }

  private async warnOfReload(reloadByItself: boolean): Promise<void> {
    const message = reloadByItself ? 'messageAutoReload' : 'message';
    const confirmation = this.alerts.alert(
      this.texts.getVariable('apiHelper.errorLoad.header'),
      this.texts.getVariable(`apiHelper.errorLoad.${message}`),
    );
    if (!reloadByItself) return void (await confirmation);
    const timeout = new Promise((resolve) => setTimeout(resolve, RELOADS_BY_ITSELF_MS));
    await Promise.race([confirmation, timeout.then(() => this.alerts.removeAllAlerts())]);
  }
}
