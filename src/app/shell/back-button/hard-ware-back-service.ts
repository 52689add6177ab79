import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { MenuController, Platform } from '../../core/kit';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { PlatformService } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';
import { WidgetPopups } from '../../core/widget-popups';
import { SHOP } from '../start/shop';

/** The controls kit closes its own overlays with priority 100, and goes back a page with a lower one. */
const BEFORE_THE_KIT = 101;

const TOP_LEVEL_PAGES = [
  '/main',
  '/offline',
  '/redirect_update_page',
  '/set_country_page',
  '/shop/category-list',
];

/** What Android's back button does before the controls kit goes back to the last page. */
@Injectable({ providedIn: 'root' })
export class HardWareBackService {
  private readonly kit = inject(Platform);
  private readonly menu = inject(MenuController);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalCtrlService);
  private readonly platform = inject(PlatformService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly shop = inject(SHOP);
  private readonly popups = inject(WidgetPopups);

  enable(): void {
    this.kit.backButton.subscribeWithPriority(BEFORE_THE_KIT, (processNextHandler) =>
      this.goBack(processNextHandler),
    );
  }

  isExitAppByNotSelectedCities(): boolean {
    return this.shop.isMultiCity && !this.shop.cityId;
  }

  isExitAppByRoute(): boolean {
    const { url } = this.router;
    // Its tab adds a query to the menu's address. From a menu that is the main page no way leads further back.
    return TOP_LEVEL_PAGES.includes(this.settings.mainPageTypeCatalog ? url.split('?')[0] : url);
  }

  /** Only the first rule that applies is followed. */
  private async goBack(processNextHandler: () => void): Promise<void> {
    if (this.popups.closeTop()) return;
    const top = this.modals.getTopName();
    const asksForCity = this.isExitAppByNotSelectedCities() && (!top || top === 'CitiesListPage');
    if (document.querySelector('ion-alert')) {
      await this.alerts.removeAllAlerts();
      if (this.location.path() === '/brands/list') await this.router.navigateByUrl('/brands/list');
    } else if (asksForCity) {
      await this.platform.exitApp();
    } else if (this.modals.getIsOpenStatus()) {
      await this.modals.closeModal();
    } else if (await this.menu.isOpen()) {
      processNextHandler(); // the kit closes its side menu
    } else if (this.isExitAppByRoute()) {
      await this.platform.exitApp();
    } else {
      processNextHandler();
    }
  }
}
