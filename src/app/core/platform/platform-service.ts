import { inject, Injectable, signal } from '@angular/core';
import { App } from '@capacitor/app';
import { Capacitor } from '@capacitor/core';
import { Device } from '@capacitor/device';
import { StatusBar, Style } from '@capacitor/status-bar';
import { InitializableService } from '../start/initializable-service';
import { readBrowserIdentity } from './browser-identity';
import { GlobalWindow } from './global-window';

/** Pages are laid out for a phone, so a wide screen counts as this wide. */
const MAX_WIDTH = 800;
const STATUS_BAR_CHECKS = 10;
const STATUS_BAR_CHECK_MS = 500;

/** The device and the system on which the app runs, and the few calls to them. */
@Injectable({ providedIn: 'root' })
export class PlatformService extends InitializableService {
  private readonly window = inject(GlobalWindow);
  private readonly browser = readBrowserIdentity(this.window.navigator);
  private readonly systemVersion = signal('');

  readonly platform = Capacitor.getPlatform().toLowerCase();
  /** The screen in CSS pixels as it was at the start: turning the device does not change it. */
  readonly width = Math.min(this.window.screen.width, MAX_WIDTH);
  readonly height =
    (!this.isNativePlatform() && this.window.document.body.clientHeight) || this.window.screen.height;

  constructor() {
    super('PlatformService', []);
    Device.getInfo().then(
      ({ osVersion }) => this.systemVersion.set(osVersion ?? ''),
      (error) => console.error(error),
    );
  }

  get isAndroid(): boolean {
    return this.platform === 'android';
  }

  get isIos(): boolean {
    return this.platform === 'ios';
  }

  get isWeb(): boolean {
    return this.platform === 'web';
  }

  /** A developer's browser. */
  get isFromLocalWeb(): boolean {
    return this.isWeb && this.window.location.hostname.includes('localhost');
  }

  /** Version of the operating system; empty until the device has told it. */
  get version(): string {
    return this.systemVersion();
  }

  get appVersion(): string {
    return this.window.APP_VERSION ?? '';
  }

  get browserName(): string {
    return this.browser.name;
  }

  get browserVersion(): string {
    return this.browser.version;
  }

  isNativePlatform(): boolean {
    return Capacitor.isNativePlatform();
  }

  /** Colours the status bar. Its style is held for a while after that, but nobody has to wait for it. */
  async fixStatusBar(color: string, isLightBackground: boolean): Promise<void> {
    if (!this.isNativePlatform()) return;
    // The start of the app waits here, and Android refuses "#000" and every other colour not written in full.
    const goOn = (error: unknown) => console.error(error);
    if (this.isAndroid) await StatusBar.setBackgroundColor({ color }).catch(goOn);
    const style = isLightBackground ? Style.Light : Style.Dark;
    await StatusBar.setStyle({ style }).catch(goOn);
    this.holdStatusBarStyle(style).catch(goOn);
  }

  exitApp(): Promise<void> {
    return App.exitApp();
  }

  /** Some systems switch the style back while the splash screen goes. */
  private async holdStatusBarStyle(style: Style): Promise<void> {
    for (let check = 0; check < STATUS_BAR_CHECKS; check++) {
      await new Promise((resolve) => setTimeout(resolve, STATUS_BAR_CHECK_MS));
      if ((await StatusBar.getInfo()).style !== style) await StatusBar.setStyle({ style });
    }
  }
}
