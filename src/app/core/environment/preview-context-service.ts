import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { GlobalWindow } from '../platform/global-window';
import { InitializableService } from '../start/initializable-service';
import { StorageService } from '../storage/storage-service';
import { isTrustedAddress } from './trusted-address';
import { nameAndValue, UrlParseService } from './url-parse-service';

/** Parameters of the page's address, which a later start without a query takes from the device. */
export interface EnvironmentParams {
  /** The organisation, where the hosting page gives none. */
  o: string;
  /** A client token handed to a preview of the app. */
  t?: string;
  /** Address of the events service. */
  wexor_api_url?: string;
}

export const ENVIRONMENT_KEY_PREFIX = 'mobile_zelk_';

/** Reads what the hosting page and its address tell the app. The first screen waits for this. */
@Injectable({ providedIn: 'root' })
export class PreviewContextService extends InitializableService {
  private readonly page = inject(GlobalWindow);
  private readonly pageAddress = inject(UrlParseService);
  private readonly storage = inject(StorageService);

  readonly envParams: EnvironmentParams = { o: '' };

  constructor() {
    super('PreviewContextService');
  }

  /** For a logout: the reload after it must not log in again. The stored copy goes with the buyer's data. */
  removeToken(): void {
    this.envParams.t = undefined;
    this.pageAddress.removeParam('t');
  }

  protected override async doInit(): Promise<void> {
    this.fillGlobals();
    if (!this.page.ORGANIZATION_ID || (this.page.ORGANIZATIONS ?? '').length <= 2) {
      const id = (await this.read('o')) ?? '';
      this.envParams.o = id;
      this.page.ORGANIZATION_ID = id;
      this.page.ORGANIZATIONS = JSON.stringify([{ id, name: 'Россия', countryCode: 'RU' }]);
    }
    // Anybody can send a link to the public page. With a token in it, the guest would be logged in as the sender.
    if (!this.page.WEB_MO) {
      this.envParams.wexor_api_url = await this.read('wexor_api_url', isTrustedAddress);
      this.envParams.t = await this.read('t');
    }
    this.page.WEXOR_API_URL = this.envParams.wexor_api_url || DEPLOYMENT.eventsUrl;
    this.initResolve();
  }

  private fillGlobals(): void {
    const { appVersion, proxyHost, proxyPath } = DEPLOYMENT;
    const apiUrl = `https://${proxyHost}${proxyPath}/`;
    this.page.API_URL ??= apiUrl;
    this.page.DEFAULT_API_URL ??= apiUrl;
    this.page.APP_VERSION ??= appVersion;
    this.page.VK_ID_CLIENT_ID ??= '';
    this.page.VK_ID_CLIENT_SECRET ??= '';
  }

  /** From the page's query when there is one, else from the device. */
  private async read(
    name: keyof EnvironmentParams,
    isAllowed: (value: string) => boolean = () => true,
  ): Promise<string | undefined> {
    const key = `${ENVIRONMENT_KEY_PREFIX}${name}` as const;
    const pieces = this.pageAddress.getParamsList();
    if (!pieces[0] && pieces.length === 1) {
      const saved = String((await this.storage.get(key)).value ?? '');
      return isAllowed(saved) ? saved : undefined;
    }
    const value = pieces.map(nameAndValue).find(([given]) => given === name)?.[1];
    if (!value || !isAllowed(value)) return undefined;
    await this.storage.set(key, value);
    return value;
  }
}
