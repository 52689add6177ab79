import { inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AreasService } from '../../core/areas';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { NetworkStateService } from '../../core/network';
import { OrderCodeService } from '../../core/payment-code';
import { GlobalWindow, NetworkStatus, PlatformService } from '../../core/platform';
import { ApiService, OfflineStageService, StatefullService, type AppStartRequest } from '../../core/server';
import { InitializableService } from '../../core/start';
import { AppSettingsStateService, AppStateService, OrderStateService } from '../../core/store';
import { HardWareBackService } from '../back-button/hard-ware-back-service';
import { MainMenuService } from '../menus/main-menu-service';
import { WaiterBottomMenuService } from '../menus/waiter-bottom-menu-service';
import { PushService } from '../push';
import { FIRST_SCREEN } from './first-screen';
import { SHOP } from './shop';
import { StartSettingsService } from './start-settings-service';

const LATEST_DRAWING_MS = 1000;

/**
 * First stage of the start: `ready()` resolves once the organisation's settings are stored, and rejects when they can't
 * be had. The steps after that run in either case, on whatever settings there are.
 */
@Injectable({ providedIn: 'root' })
export class AppStartService extends InitializableService {
  private readonly injector = inject(Injector);
  private readonly areas = inject(AreasService);
  private readonly window = inject(GlobalWindow);
  private readonly platform = inject(PlatformService);
  private readonly auth = inject(AuthService);
  private readonly api = inject(ApiService);
  private readonly serverState = inject(StatefullService);
  private readonly appState = inject(AppStateService);
  private readonly appSettings = inject(AppSettingsStateService);
  private readonly orderState = inject(OrderStateService);
  private readonly network = inject(NetworkStateService);
  private readonly settings = inject(StartSettingsService);
  private readonly backButton = inject(HardWareBackService);
  private readonly push = inject(PushService);
  private readonly menus = inject(MainMenuService);
  private readonly waiterMenu = inject(WaiterBottomMenuService);
  private readonly orderCodes = inject(OrderCodeService);
  private readonly nav = inject(NavService);
  private readonly shop = inject(SHOP);
  private readonly firstScreen = inject(FIRST_SCREEN);

  private letDraw!: () => void;
  /** Drawing the first screen takes long enough for the server to answer: it begins once the question has gone out. */
  readonly canDraw = Promise.race([
    new Promise<void>((resolve) => (this.letDraw = resolve)),
    new Promise<void>((resolve) => setTimeout(resolve, LATEST_DRAWING_MS)),
  ]);

  constructor() {
    super([inject(PlatformService), inject(AuthService), inject(OfflineStageService)]);
  }

  protected override async doInit(): Promise<void> {
    if (this.platform.isAndroid) this.letDraw(); // there a page has to open before the server is asked
    await this.appState.init();
    await this.appState.setLoginActiveMode(null);
    this.backButton.enable();
    setTimeout(() => this.letDraw());
    await firstValueFrom(this.appState.readyToLoad());
    await this.loadAppStart();
    await this.updateCityId();
    await this.loadMainMenu();
    await this.checkMajorVersion();
    if (this.auth.isLogged()) await this.orderCodes.getNewOfflineOrderCode();
    await this.subscribeOnRegisteredDeskObserver();
    this.shop.updateOrderTypes();
    if (this.auth.isLogged()) void this.handleWexorLogin();
  }

  /** The number before the first dot of the app's version. A version without one gives 0: no version rule applies. */
  getInnerVersion(): number {
    return parseInt(this.platform.appVersion, 10) || 0;
  }

  private async loadAppStart(): Promise<void> {
    this.appState.setLoadingState();
    try {
      await this.settings.load(this.startRequest());
      this.initResolve();
      this.checkVKIdPayload().catch((error: unknown) => console.error(error));
    } catch (error) {
      console.error(error);
      this.appState.setLoadingErrorState();
      this.initReject(error);
    }
  }

  private startRequest(): AppStartRequest {
    const { auth, platform } = this;
    return {
      token: auth.getToken(),
      os_platform: platform.platform,
      os_version: platform.version,
      app_version: platform.appVersion,
      width: platform.width,
      height: platform.height,
      browser_name: platform.browserName,
      browser_version: platform.browserVersion,
      is_support_command_alive: this.push.supportCommandAlive(),
    };
  }

  /** A login at VK ID leaves the page and comes back to it with its result in the address. */
  private async checkVKIdPayload(): Promise<void> {
    if (!this.window.location.href.includes('device_id=')) await this.firstScreen; // no such return: no hurry
    const { login_vk_enabled: isEnabled } = await this.api.getLoginSettings();
    if (!isEnabled) return;
    const { VkIdService } = await import('../vk-id');
    const vkId = this.injector.get(VkIdService);
    vkId.checkSearchParams();
    const vkIdAuthPayload = vkId.getPayload();
    if (!vkIdAuthPayload || this.auth.isLogged()) return;
    const result = await this.nav.openModal(
      'LoginConfirmPage',
      { cssClass: 'small-height' },
      { vkIdAuthPayload },
    );
    if (result) vkId.getAfterAuthAction()?.();
  }

  private async updateCityId(): Promise<void> {
    try {
      const { city_id: cityId } = await this.serverState.get();
      if (cityId && !this.shop.cityId) this.shop.setCityId(cityId);
      if (!this.shop.cityId && !this.isOutdated() && this.shop.isMultiCity) await this.askForCity();
    } catch (error) {
      console.error(error); // menus, version check and table must not depend on the city
    }
  }

  private async askForCity(): Promise<void> {
    const canDismiss = async () => !!this.shop.cityId;
    await this.nav.openModal('CitiesListPage', { cssClass: 'large-height', canDismiss });
    // The offline page closes every sheet: that is not the guest leaving.
    if (!this.shop.cityId && this.network.getNetworkStatus() !== NetworkStatus.Error)
      await this.platform.exitApp();
  }

  private async loadMainMenu(): Promise<void> {
    try {
      await this.menus.callApiMainMenu(this.shop.cityId, true);
      this.waiterMenu.startWatching();
    } catch (error) {
      console.error(error);
    }
  }

  private async checkMajorVersion(): Promise<void> {
    if (this.isOutdated()) await this.nav.redirectUpdate();
  }

  private async subscribeOnRegisteredDeskObserver(): Promise<void> {
    if (this.orderState.getIsMobileOrderActive()) await this.areas.call('watchTable');
  }

  private isOutdated(): boolean {
    const version = this.getInnerVersion();
    return version !== 0 && version < Number(this.appSettings.major_app_version);
  }

  private async handleWexorLogin(): Promise<void> {
    await this.auth.passLoginToWexor(this.api);
    await this.areas.call('askToAcceptMessages');
  }
}
