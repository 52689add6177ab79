import { inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { AreasService } from '../../core/areas';
import { MessagesService } from '../../core/messages';
import { NavService } from '../../core/navigation';
import { ConnectionSigns } from '../../core/network';
import { OrgService } from '../../core/organisation';
import { GlobalWindow, PlatformService } from '../../core/platform';
import { InitializableService } from '../../core/start';
import { AppLoadingStateService, AppStateService, StyleStateService } from '../../core/store';
import { loadAllTexts, VariablesStateService } from '../../core/texts';
import { MetricaService } from '../analytics';
import { WexorService } from '../events';
import { ConnectionLoss } from '../offline/connection-loss';
import { hideSplashScreen } from '../splash/splash-screen';
import { AppStartService } from './app-start-service';
import { FIRST_SCREEN } from './first-screen';
import { SHOP } from './shop';

/** Some phones accept settings for the keyboard only a while after the start. */
const KEYBOARD_SETUP_MS = 2500;

interface NativeKeyboard {
  disableScrollingInShrinkView?(isDisabled: boolean): void;
  setResizeMode?(mode: string): void;
}

/** Second stage of the start. `ready()` resolves when the settings are stored and the order is back. */
@Injectable({ providedIn: 'root' })
export class BootstrapService extends InitializableService {
  private readonly injector = inject(Injector);
  private readonly window = inject(GlobalWindow);
  private readonly platform = inject(PlatformService);
  private readonly org = inject(OrgService);
  private readonly appStart = inject(AppStartService);
  private readonly appState = inject(AppStateService);
  private readonly loadingState = inject(AppLoadingStateService);
  private readonly connectionLoss = inject(ConnectionLoss);
  private readonly signs = inject(ConnectionSigns);
  private readonly style = inject(StyleStateService);
  private readonly texts = inject(VariablesStateService);
  private readonly alerts = inject(AlertService);
  private readonly nav = inject(NavService);
  private readonly metrica = inject(MetricaService);
  private readonly events = inject(WexorService);
  private readonly messages = inject(MessagesService);
  private readonly shop = inject(SHOP);
  private readonly areas = inject(AreasService);
  private readonly firstScreen = inject(FIRST_SCREEN);
  private restoring?: Promise<void>;

  constructor() {
    super('BootstrapService');
  }

  /** False for the brands whose element colour is dark: the status bar over it then has light signs. */
  get isLightStatusBarBackground(): boolean {
    const { org } = this;
    return !(
      org.isCelvaro ||
      org.isTomberl ||
      org.isQuendal ||
      org.isVel9 ||
      org.isCorvath ||
      org.isEbbling ||
      org.isBrimont ||
      org.isPlimsey
    );
  }

  /**
   * Starts the order engine if it does not run yet. When its code can't be loaded, this fails, and the next call tries
   * again.
   */
  orderIsBack(): Promise<void> {
    this.restoring ??= this.restoreOrder().catch((error: unknown) => {
      this.restoring = undefined;
      throw error;
    });
    return this.restoring;
  }

  protected override async doInit(): Promise<void> {
    this.checkOffline();
    await firstValueFrom(this.appState.readyToLoad());
    await this.platform.ready();
    // This waits for the first stage, also for a failed one. After it the server's style is known, if there is any.
    await this.metrica.event(this.metrica.map.start);
    await this.platform.fixStatusBar(this.style.getElementBackgroundColor(), this.isLightStatusBarBackground);
    setTimeout(() => this.setUpKeyboard(), KEYBOARD_SETUP_MS);
    try {
      await this.appStart.ready();
    } catch {
      await this.updateAndRestart();
      return;
    }
    await this.startServices();
  }

  private checkOffline(): void {
    this.connectionLoss.isGone$.subscribe(() => {
      this.loadingState.setSplashScreenState(false);
      hideSplashScreen();
      this.nav.offlinePage().catch((error: unknown) => console.error(error));
    });
  }

  private async restoreOrder(): Promise<void> {
    // `ready(callback)` never rejects: a start that fails tells the guest itself.
    const hasSettings = new Promise<void>((resolve) => void this.appStart.ready(resolve));
    await Promise.all([this.shop.start(hasSettings), loadAllTexts()]);
    this.initResolve();
    this.areas.call('orderRestored').catch(console.error);
  }

  private async startServices(): Promise<void> {
    await this.firstScreen;
    this.orderIsBack().catch(console.error); // whoever needs the order asks again
    await loadAllTexts();
    if (this.platform.isNativePlatform()) this.startPush().catch(console.error);
    void this.events.init();
    void this.messages.init();
  }

  /** For phones only: a browser gets no notifications, and does not load this code. */
  private async startPush(): Promise<void> {
    const { PushService } = await import('../push');
    await this.injector.get(PushService).init();
  }

  private async updateAndRestart(): Promise<void> {
    await this.signs.network(); // without a network the offline page opens, and nothing is asked
    this.loadingState.setSplashScreenState(false);
    const restart = await this.alerts.confirm({
      header: this.texts.getVariable('bootstrapLoadError.header'),
      message: this.texts.getVariable('bootstrapLoadError.message'),
    });
    if (restart) await this.nav.mainWithReload();
    // only on Android an app can close itself
    if (restart === false) await this.platform.exitApp().catch(() => this.nav.main());
  }

  private setUpKeyboard(): void {
    const { Keyboard: keyboard } = this.window as { Keyboard?: NativeKeyboard };
    keyboard?.disableScrollingInShrinkView?.(true);
    keyboard?.setResizeMode?.('body');
  }
}
