import { inject, Injectable } from '@angular/core';
import { ModalCtrlService, REFUSED } from '../../core/modals';
import { StatefullService } from '../../core/server';
import { MainMenuService } from '../menus/main-menu-service';
import { WaiterBottomMenuService } from '../menus/waiter-bottom-menu-service';
import { loginEnds } from './login-ends';
import { SHOP } from './shop';
import { VersionCheck } from './version-check';

/** The steps of the start that find out the guest's city and load its menus. They never fail. */
@Injectable({ providedIn: 'root' })
export class CityAtStart {
  private readonly serverState = inject(StatefullService);
  private readonly menus = inject(MainMenuService);
  private readonly waiterMenu = inject(WaiterBottomMenuService);
  private readonly modals = inject(ModalCtrlService);
  private readonly shop = inject(SHOP);
  private readonly version = inject(VersionCheck);
  private update?: Promise<void>;

  /** Ends when the guest has a city, or needs none. Only then is the table of a scanned code taken. */
  async settled(): Promise<void> {
    if (this.shop.isMultiCity) await this.update;
  }

  /**
   * The menus of the last city are loaded at once, because the server may take long to tell the present one. If that is
   * another city, they are loaded anew.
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
      console.error(error); // the menus, the check of the version and the table must not depend on the city
    }
  }

  private async loadMainMenu(): Promise<void> {
    await this.menus.callApiMainMenu(this.shop.cityId, true).catch(console.error);
    this.waiterMenu.startWatching();
  }

  /**
   * Asks for the city until the guest has chosen one. Some pages close every sheet: then this one opens again, but not
   * over the offline page, which ends with a new start.
   */
  private async askForCity(): Promise<void> {
    const canDismiss = async () => !!this.shop.cityId;
    await loginEnds(this.modals);
    const result = await this.modals.openFirst('CitiesListPage', { cssClass: 'large-height', canDismiss });
    if (!this.shop.cityId && result !== REFUSED) await this.askForCity();
  }
}
