import { inject, Injectable } from '@angular/core';
import { ModalCtrlService, REFUSED } from '../../core/modals';
import { StatefullService } from '../../core/server';
import { MainMenuService } from '../menus/main-menu-service';
import { WaiterBottomMenuService } from '../menus/waiter-bottom-menu-service';
import { loginEnds } from './login-ends';
import { SHOP } from './shop';
import { VersionCheck } from './version-check';

/** The steps of the start that settle the city and fetch its menus. They never fail. */
@Injectable({ providedIn: 'root' })
export class CityAtStart {
  private readonly serverState = inject(StatefullService);
  private readonly menus = inject(MainMenuService);
  private readonly waiterMenu = inject(WaiterBottomMenuService);
  private readonly modals = inject(ModalCtrlService);
  private readonly shop = inject(SHOP);
  private readonly version = inject(VersionCheck);
  private update?: Promise<void>;

  /** Ends when the guest has a city, or needs none. A table whose code was scanned comes after that. */
  async settled(): Promise<void> {
    if (this.shop.isMultiCity) await this.update;
  }

  /**
   * A guest sees the menus before the server has told the city, which may take long. They are asked for again only where
   * it is another one.
   */
  async settle(): Promise<void> {
    const lastCity = this.shop.cityId || (await this.menus.lastCity());
    const isKnown = !!lastCity || !this.shop.isMultiCity;
    const menus = isKnown && this.loadMainMenu();
    await (this.update = this.updateCityId());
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
    await loginEnds(this.modals);
    const result = await this.modals.openModal('CitiesListPage', { cssClass: 'large-height', canDismiss });
    if (!this.shop.cityId && result !== REFUSED) await this.askForCity();
  }
}
