import { inject, Injectable } from '@angular/core';
import { CodeLoader } from '../../core/areas';
import { PlatformService } from '../../core/platform';
import { Latest } from '../../core/start';
import { ApiService, type MainMenuReply } from '../../core/server';
import { StorageService } from '../../core/storage';
import { NavigationStateService } from './navigation-state-service';
import { SideMenuIconService } from './side-menu-icon-service';

const CITY_KEY = 'cityId';

/** Loads the side menu and the bottom menu for the guest's city. */
@Injectable({ providedIn: 'root' })
export class MainMenuService {
  private readonly api = inject(ApiService);
  private readonly storage = inject(StorageService);
  private readonly platform = inject(PlatformService);
  private readonly icons = inject(SideMenuIconService);
  private readonly menus = inject(NavigationStateService);
  private readonly code = inject(CodeLoader);
  private readonly latest = new Latest();

  /**
   * A city given here is remembered for the next calls. `isForced` asks the server even when a reply is stored. When this
   * fails, the stored menus have to do until the server answers: without any, the guest could go nowhere.
   */
  async callApiMainMenu(cityId?: string | null, isForced = false): Promise<void> {
    const call = this.latest.line();
    const city = cityId || (await this.lastCity());
    if (city) await this.storage.set(CITY_KEY, city);
    const load = async (asksServer: boolean) => {
      const reply = await this.api.mainMenu(city ? { city_id: city } : {}, asksServer);
      if (call.isOvertaken()) return; // a slow reply for the last city must not replace the new one's
      call.take();
      this.setSideAndBottomMenu(reply);
    };
    try {
      await load(isForced);
    } catch (error) {
      load(false).catch(console.warn);
      void this.code.loadInTime(() => load(true));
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
}
