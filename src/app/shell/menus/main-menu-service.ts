import { inject, Injectable } from '@angular/core';
import { PlatformService } from '../../core/platform';
import { Latest } from '../../core/start';
import { ApiHelperService, ApiService, type MainMenuReply } from '../../core/server';
import { StorageService } from '../../core/storage';
import { NavigationStateService } from './navigation-state-service';
import { SideMenuIconService } from './side-menu-icon-service';

const CITY_KEY = 'cityId';
const FIRST_PAUSE_MS = 3000;
const LONGEST_PAUSE_MS = 60_000;

/** Loads the side menu and the bottom menu for the guest's city. */
@Injectable({ providedIn: 'root' })
export class MainMenuService {
  private readonly api = inject(ApiService);
  private readonly replies = inject(ApiHelperService);
  private readonly storage = inject(StorageService);
  private readonly platform = inject(PlatformService);
  private readonly icons = inject(SideMenuIconService);
  private readonly menus = inject(NavigationStateService);
  private readonly latest = new Latest();
  private nextTry?: ReturnType<typeof setTimeout>;
  private pause = FIRST_PAUSE_MS;

  /**
   * A city given here is remembered for the next calls. `isForced` asks the server even when a reply is stored. When this
   * fails, the stored menus have to do until the server answers: without any, the guest could go nowhere.
   */
  async callApiMainMenu(cityId?: string | null, isForced = false): Promise<void> {
    const call = this.latest.line();
    clearTimeout(this.nextTry);
    const city = cityId || (await this.lastCity());
    if (city) await this.storage.set(CITY_KEY, city);
    const request = city ? { city_id: city } : {};
    const show = (reply: MainMenuReply) => {
      if (call.isOvertaken()) return; // a slow reply for the last city must not replace the new one's
      call.take();
      this.setSideAndBottomMenu(reply);
    };
    try {
      show(await this.api.mainMenu(request, isForced));
      this.pause = FIRST_PAUSE_MS;
    } catch (error) {
      if (call.isLatest()) this.tryLater();
      this.replies
        .stored<MainMenuReply>('main-menu', request)
        .then((stored) => stored && show(stored), console.warn);
      throw error;
    }
  }

  /** The city for which the menus were last loaded, also in an earlier run. */
  async lastCity(): Promise<string | null> {
    const { value } = await this.storage.get(CITY_KEY);
    return typeof value === 'string' ? value : null;
  }

  setSideAndBottomMenu({ side_menu = [], bottom_menu = [] }: Partial<MainMenuReply>): void {
    // Older servers send this action, and nothing handles it. Only the Android app hides it.
    const side = side_menu.filter(({ action }) => !this.platform.isAndroid || action !== 'invite_friend');
    this.menus.setLeftMenuItems(this.icons.setSrcForItems(side));
    const bottom = this.icons.setSrcForItems(bottom_menu);
    this.icons.loadMissingPictures(bottom);
    this.menus.setBottomMenuItems(bottom);
  }

  private tryLater(): void {
    this.nextTry = setTimeout(() => void this.callApiMainMenu(null, true).catch(console.warn), this.pause);
    this.pause = Math.min(2 * this.pause, LONGEST_PAUSE_MS);
  }
}
