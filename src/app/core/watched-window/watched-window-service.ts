import { inject, Injectable } from '@angular/core';
import { isSafeAddress } from '../../../shared/address-guard';
import { NavService } from '../navigation/nav-service';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { WatchedWindow } from './watched-window';

export interface Watcher {
  /** Hears of each page that begins to load, until the window closes. */
  onAddress(address: string): void;
  /** Runs in each page that has loaded. */
  script?: string;
}

/** A window for another site's pages, which tells the app where the guest has come to. One at a time. */
@Injectable({ providedIn: 'root' })
export class WatchedWindowService {
  private readonly nav = inject(NavService);
  private readonly page = inject(GlobalWindow);
  private readonly platform = inject(PlatformService);
  private listening?: Promise<unknown>;
  private isOpen = false;
  private watcher?: Watcher;

  /**
   * Call it directly in the guest's tap and hand the tab to `open`: browsers block a tab that opens later. Null when
   * the browser blocks it all the same; a phone needs none.
   */
  openTab(): Window | null | undefined {
    return this.platform.isNativePlatform() ? undefined : this.page.open('', '_blank');
  }

  /**
   * Never fails. A phone whose native shell has no such window opens the address in its browser, and nothing is
   * watched.
   */
  async open(address: string, watcher?: Watcher, tab?: Window): Promise<void> {
    if (!isSafeAddress(address)) {
      tab?.close();
      return console.warn('An address that could run code was not opened');
    }
    try {
      await (this.listening ??= this.listen());
      await this.close();
      this.isOpen = true;
      this.watcher = watcher;
      await WatchedWindow.open({ url: address, tab });
    } catch (error) {
      console.error(error);
      if (this.platform.isNativePlatform()) await this.nav.externalUrl(address);
    }
  }

  async close(): Promise<void> {
    if (!this.isOpen) return;
    this.forget();
    await WatchedWindow.close().catch(console.error);
  }

  private async listen(): Promise<void> {
    await WatchedWindow.addListener('loadstart', ({ url }) => this.watcher?.onAddress(url));
    await WatchedWindow.addListener('loadstop', () => void this.onLoaded().catch(console.error));
    await WatchedWindow.addListener('exit', () => this.forget());
  }

  private async onLoaded(): Promise<void> {
    const code = this.watcher?.script;
    if (this.isOpen) await WatchedWindow.show();
    if (!code) return;
    await WatchedWindow.executeScript({ code });
    if (this.isOpen) await WatchedWindow.show();
  }

  private forget(): void {
    this.isOpen = false;
    this.watcher = undefined;
  }
}
