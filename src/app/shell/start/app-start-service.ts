import { inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../core/identity';
import { PlatformService } from '../../core/platform';
import { EarlyAnswers, OfflineStageService, type AppStartRequest } from '../../core/server';
import { InitializableService } from '../../core/start';
import { AppStateService } from '../../core/store';
import { PushService } from '../push';
import { StartSettingsService } from './start-settings-service';
import { CityAtStart } from './city-at-start';
import { VersionCheck } from './version-check';
import { VkIdReturn } from './vk-id-return';
import { BuyerAtStart } from './buyer-at-start';

const LATEST_DRAWING_MS = 1000;

/**
 * First stage of the start: `ready()` resolves once the organisation's settings are stored, and rejects when they can't
 * be had. The steps after that run in either case, on whatever settings there are.
 */
@Injectable({ providedIn: 'root' })
export class AppStartService extends InitializableService {
  private readonly platform = inject(PlatformService);
  private readonly auth = inject(AuthService);
  private readonly appState = inject(AppStateService);
  private readonly settings = inject(StartSettingsService);
  private readonly injector = inject(Injector);
  private readonly push = inject(PushService);
  private readonly city = inject(CityAtStart);
  private readonly version = inject(VersionCheck);
  private readonly vkIdReturn = inject(VkIdReturn);
  private readonly buyer = inject(BuyerAtStart);
  private readonly earlyAnswers = inject(EarlyAnswers);

  private letDraw!: () => void;
  /**
   * Drawing the first screen takes long enough for the server to answer: it begins once the question has gone out. Where
   * the answers are there already, it waits for them to be stored, and so draws once.
   */
  readonly canDraw = Promise.race([
    new Promise<void>((resolve) => (this.letDraw = resolve)),
    new Promise<void>((resolve) => setTimeout(resolve, LATEST_DRAWING_MS)),
  ]);

  constructor() {
    super('AppStartService', [inject(PlatformService), inject(AuthService), inject(OfflineStageService)]);
  }

  protected override async doInit(): Promise<void> {
    if (this.platform.isAndroid) this.letDraw(); // there a page has to open before the server is asked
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

  /** A browser has no such button, and does not load the code for it. */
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
      is_support_command_alive: this.push.supportCommandAlive(),
    };
  }
}
