import { inject, Injectable, signal } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { AreasService } from '../areas/areas-service';
import { PreviewContextService } from '../environment/preview-context-service';
import { MainPageUpdateStateService } from '../main-page/main-page-update-state-service';
import { ModalCtrlService } from '../modals/modal-ctrl-service';
import { NavService } from '../navigation/nav-service';
import type { ApiService } from '../server/api-service';
import { CacheStateService } from '../start/cache-state-service';
import { InitializableService } from '../start/initializable-service';
import { SettingsService } from '../storage/settings-service';
import { StorageService } from '../storage/storage-service';
import { OrderStateService } from '../store/app/order-state-service';
import { GuidService } from './guid-service';

const RELOAD_DELAY_MS = 500;

/** Who uses the app: the client token, which stays for good, and whether a buyer is logged in. */
@Injectable({ providedIn: 'root' })
export class AuthService extends InitializableService {
  private readonly settings = inject(SettingsService);
  private readonly storage = inject(StorageService);
  private readonly memoryCache = inject(CacheStateService);
  private readonly preview = inject(PreviewContextService);
  private readonly guid = inject(GuidService);
  private readonly table = inject(OrderStateService);
  private readonly mainPage = inject(MainPageUpdateStateService);
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);
  private readonly areas = inject(AreasService);

  private readonly loggedIn = signal(false);
  private token = '';
  private reloadStarted = false;

  constructor() {
    super('AuthService', [inject(SettingsService), inject(PreviewContextService)]);
  }

  isLogged(): boolean {
    return this.loggedIn();
  }

  /** Sent with every request, logged in or not. */
  getToken(): string {
    return this.token;
  }

  /** To be called after the server has accepted the login. */
  login(): void {
    this.beginSession(true);
    this.mainPage.updateMainPageEvent$.next();
  }

  /** Leaves nothing of the buyer on the device or in memory. The client token stays. Never fails. */
  async logout(): Promise<void> {
    this.beginSession(false);
    this.settings.forgetBuyer();
    this.memoryCache.clearAll();
    this.table.clearRegisteredDesk();
    this.preview.removeToken();
    await this.storage.clearBuyerData().catch(console.error);
  }

  /** Ends the session and starts the app afresh, once however many ask for it. */
  async logoutWithReload(message?: string): Promise<void> {
    if (this.reloadStarted) return;
    this.reloadStarted = true;
    await this.logout();
    if (message) await this.alerts.error(message);
    this.mainPage.updateMainPageEvent$.next();
    setTimeout(async () => {
      await this.logout(); // screens that were still at work may have stored something since
      await this.nav.mainWithReload();
    }, RELOAD_DELAY_MS);
  }

  /** Whether a buyer is logged in. When nobody is, the guest is asked to log in first. */
  async suggestLoginIfUnlogged(goToMainFirst = false): Promise<boolean> {
    if (this.isLogged()) return true;
    if (goToMainFirst) await this.nav.main();
    const options = { cssClass: 'large-height' } as const;
    // When the login page is open already, the answer is an empty record, and nobody has logged in.
    return (await this.modals.openModal('LoginPage', options, { isFromOrder: false })) === true;
  }

  /** Tells the areas that want to know it which buyer has logged in. Never fails. */
  async passLoginToWexor(api: ApiService): Promise<void> {
    try {
      const buyer = await api.buyerInfo(true);
      await this.areas.call('buyerKnown', buyer);
    } catch (error) {
      console.error(error);
    }
  }

  protected override async doInit(): Promise<void> {
    const previewToken = this.preview.envParams.t;
    await this.forgetOtherClient(previewToken);
    const ownToken = this.settings.get('token');
    if (previewToken) {
      this.token = previewToken;
      this.loggedIn.set(true);
    } else if (ownToken) {
      this.token = ownToken;
      this.setLogged(this.settings.get<unknown>('isClientBuyerLogin') === true);
    } else {
      this.token = this.guid.random();
      this.settings.set('token', this.token);
      this.setLogged(false);
    }
    this.initResolve();
  }

  /**
   * A preview has a token of its own. Replies for its buyer must not meet the device's own buyer, nor the other way
   * round.
   */
  private async forgetOtherClient(previewToken = ''): Promise<void> {
    if (previewToken === (this.settings.get('previewToken') ?? '')) return;
    this.settings.set('previewToken', previewToken);
    await this.storage.clearBuyerReplies().catch(console.error);
  }

  /** The browser's other tabs see by the new text that the buyer whom they show has gone. */
  private beginSession(isLogged: boolean): void {
    this.setLogged(isLogged);
    this.settings.set('session', this.guid.random());
  }

  /** Only a login with the device's own token is kept for the next start, not one with a preview's. */
  private setLogged(isLogged: boolean): void {
    this.loggedIn.set(isLogged);
    this.settings.set('isClientBuyerLogin', isLogged && this.token === this.settings.get('token'));
  }
}
