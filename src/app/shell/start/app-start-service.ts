import { inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../core/identity';
import { PlatformService } from '../../core/platform';
import { EarlyAnswers, OfflineStageService, type AppStartRequest } from '../../core/server';
import { InitializableService } from '../../core/start';
import { AppStateService } from '../../core/store';
import { StartSettingsService } from './start-settings-service';
import { CityAtStart } from './city-at-start';
import { VersionCheck } from './version-check';
import { VkIdReturn } from './vk-id-return';
import { BuyerAtStart } from './buyer-at-start';

const LATEST_DRAWING_MS = 1000;

/**
 * First stage of the start. `ready()` resolves when the organisation's settings are stored, and rejects when they can't
 * be loaded. The steps after that run in either case.
 */
@Injectable({ providedIn: 'root' })
export class AppStartService extends InitializableService {
  private readonly platform = inject(PlatformService);
  private readonly auth = inject(AuthService);
  private readonly appState = inject(AppStateService);
  private readonly settings = inject(StartSettingsService);
  private readonly injector = inject(Injector);
  private readonly city = inject(CityAtStart);
  private readonly version = inject(VersionCheck);
  private readonly vkIdReturn = inject(VkIdReturn);
  private readonly buyer = inject(BuyerAtStart);
  private readonly earlyAnswers = inject(EarlyAnswers);

  private letDraw!: () => void;
  /**
   * Ends when the first screen may be drawn. The request for the settings is sent before, since the server can answer
   * while the screen is drawn. If the answers are there already, they are stored first, so that the screen is drawn
   * only once.
   */
  readonly canDraw = Promise.race([
    new Promise<void>((resolve) => (this.letDraw = resolve)),
    new Promise<void>((resolve) => setTimeout(resolve, LATEST_DRAWING_MS)),
  ]);

  constructor() {
    super('AppStartService', [inject(PlatformService), inject(AuthService), inject(OfflineStageService)]);
  }

  protected override async doInit(): Promise<void> {
    if (this.platform.isAndroid) this.letDraw(); // on Android a page has to be open before the server is asked
    await this.appState.init();
    await this.appState.setLoginActiveMode(null);
    if (this.platform.isNativePlatform()) this.enableBackButton().catch(console.warn);
    void this.earlyAnswers.areThere().then((areThere) => areThere || setTimeout(() => this.letDraw()));
    await firstValueFrom(this.appState.readyToLoad());
    await this.loadAppStart();
    await this.city.settle();
    await this.version.checkMajorVersion();
    await this.buyer.resume();
  }

  private async loadAppStart(): Promise<void> {
    this.appState.setLoadingState();
    try {
      await this.settings.load(this.startRequest());
      if (this.version.isOutdated()) this.earlyAnswers.drop();
      this.initResolve();
      this.vkIdReturn.checkVKIdPayload().catch((error: unknown) => console.error(error));
    } catch (error) {
      console.error(error);
      this.earlyAnswers.drop();
      this.appState.setLoadingErrorState();
      this.initReject(error);
    } finally {
      this.letDraw();
    }
  }

  /** For phones only: a browser has no such button, and does not load this code. */
  private async enableBackButton(): Promise<void> {
    const { HardWareBackService } = await import('../back-button/hard-ware-back-service');
    this.injector.get(HardWareBackService).enable();
  }

  private startRequest(): AppStartRequest {
    const { platform } = this;
    return {
      token: this.auth.getToken(),
      os_platform: platform.platform,
      os_version: platform.version,
      app_version: platform.appVersion,
      width: platform.width,
      height: platform.height,
      browser_name: platform.browserName,
      browser_version: platform.browserVersion,
      is_support_command_alive: !platform.isIos, // whether the server may send command pushes to this phone
    };
  }
}
