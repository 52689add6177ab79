import { inject, Injectable } from '@angular/core';
import { REFUSED } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { StatefullService } from '../../core/server';
import { MainMenuService } from '../menus/main-menu-service';
import { WaiterBottomMenuService } from '../menus/waiter-bottom-menu-service';
import { SHOP } from './shop';
import { VersionCheck } from './version-check';

/** The steps of the start that settle the city and fetch its menus. They never fail. */
@Injectable({ providedIn: 'root' })
export class CityAtStart {
  private readonly serverState = inject(StatefullService);
  private readonly menus = inject(MainMenuService);
  private readonly waiterMenu = inject(WaiterBottomMenuService);
  private readonly nav = inject(NavService);
  private readonly shop = inject(SHOP);
  private readonly version = inject(VersionCheck);

  /**
   * A guest sees the menus before the server has told the city, which may take long. They are asked for again only where
   * it is another one.
   */
  async settle(): Promise<void> {
    const lastCity = this.shop.cityId || (await this.menus.lastCity());
    const isKnown = !!lastCity || !this.shop.isMultiCity;
    const menus = isKnown && this.loadMainMenu();
    await this.updateCityId();
    const { cityId } = this.shop;
    if (!isKnown || (cityId && cityId !== lastCity)) await this.loadMainMenu();
    await menus;
  }

  private async updateCityId(): Promise<void> {
    try {
      const { city_id: cityId } = await this.serverState.get();
      if (cityId && !this.shop.cityId) this.shop.setCityId(cityId);
      if (!this.shop.cityId && !this.version.isOutdated() && this.shop.isMultiCity) await this.askForCity();
    } catch (error) {
      console.error(error); // menus, version check and table must not depend on the city
    }
  }

  private async loadMainMenu(): Promise<void> {
    await this.menus.callApiMainMenu(this.shop.cityId, true).catch(console.error);
    this.waiterMenu.startWatching();
  }

  /**
   * The guest closes the sheet only by a choice. Some pages close every sheet: then it comes back, but not over the
   * offline page, which ends in a new start.
   */
  private async askForCity(): Promise<void> {
    const canDismiss = async () => !!this.shop.cityId;
    const result = await this.nav.openModal('CitiesListPage', { cssClass: 'large-height', canDismiss });
    if (!this.shop.cityId && result !== REFUSED) await this.askForCity();
  }
}
