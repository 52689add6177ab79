import { inject, Injectable } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { App } from '@capacitor/app';
import { filter, firstValueFrom, map } from 'rxjs';
import { AlertService } from '../../core/alerts';
import { UrlParseService } from '../../core/environment';
import { MenuController } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { OrderUnderWay } from '../../core/network';
import { NavigationActionCode, PlatformService } from '../../core/platform';
import { WidgetPopups } from '../../core/widget-popups';
import { NavigationActionService } from '../actions';
import { CityAtStart } from '../start/city-at-start';
import { loginEnds } from '../start/login-ends';
import { VersionCheck } from '../start/version-check';
import { VkIdService } from '../vk-id';

const TABLE = 'qr-url-desk';
/** The login service sends the guest back to an address on its own domain, under the app's scheme. */
const VK_ID_RETURN = /^[\w.+-]+:\/\/([\w-]+\.)*vk\.(com|ru)([/?#]|$)/i;

/**
 * Leads the guest who comes from outside: by a link that the phone opens with the app, by a table's code, or back from
 * VK ID.
 */
@Injectable({ providedIn: 'root' })
export class DeepLinkService {
  private readonly router = inject(Router);
  private readonly platform = inject(PlatformService);
  private readonly actions = inject(NavigationActionService);
  private readonly alerts = inject(AlertService);
  private readonly modals = inject(ModalCtrlService);
  private readonly menu = inject(MenuController);
  private readonly popups = inject(WidgetPopups);
  private readonly vkId = inject(VkIdService);
  private readonly address = inject(UrlParseService);
  private readonly version = inject(VersionCheck);
  private readonly city = inject(CityAtStart);
  private readonly isOrdering$ = toObservable(inject(OrderUnderWay).isOn);

  /** Call it when the main page is there. The phone keeps the link that opened the app until somebody listens. */
  listen(): void {
    if (this.version.isOutdated()) return; // the guest stays at the update
    void App.addListener('appUrlOpen', ({ url }) => {
      this.openUrl(url).catch((error: unknown) => console.error('appUrlOpen error', error));
    });
    this.openTableOfPage().catch((error: unknown) => console.error('Open desk for web error', error));
  }

  async openUrl(text: string): Promise<void> {
    if (VK_ID_RETURN.test(text)) {
      this.handleVkIdAuthDeeplink(text);
      return;
    }
    const { searchParams, pathname, hash } = new URL(text);
    const copied = hash.startsWith('#/') ? hash.slice(1) : ''; // from the address of the web page
    const table = searchParams.get(TABLE) ?? new URLSearchParams(copied.split('?')[1]).get(TABLE);
    if (table) void this.uncoverPages().then(() => this.registerTable(table));
    else await this.openPage(copied || pathname.replace(/\/$/, '')); // no page has an address with a last slash
  }

  private async openPage(path: string): Promise<void> {
    await this.uncoverPages();
    await this.router.navigateByUrl(path);
  }

  /**
   * What lies over the pages goes: it would hide the one that the guest has asked for, and a sheet that asks where an
   * order goes would take a table's order elsewhere.
   */
  private async uncoverPages(): Promise<void> {
    await this.guestIsFree();
    await Promise.all([this.modals.removeAllModals(), this.menu.close(), this.popups.closeAll()]);
  }

  private handleVkIdAuthDeeplink(text: string): void {
    const query = new URL(text).searchParams;
    const [code, state, type, device_id] = ['code', 'state', 'type', 'device_id'].map((name) =>
      query.get(name),
    );
    if (!code || !state || !type || !device_id) return;
    const redirectURI = `${text.split('?')[0]}?oauth2_params=${query.get('oauth2_params') ?? ''}`;
    this.vkId.sendAuthSuccessEvent({ code, state, type, device_id, redirectURI });
  }

  /**
   * Takes the table from the page's address, once. In a browser the code of a table opens the app with it. On a phone
   * the app has put it there, when the session ended while the guest was taking the table.
   */
  private async openTableOfPage(): Promise<void> {
    const tableOfPage = this.address.getLinkParam(TABLE); // not one that the guest is taking by a scan right now
    const table = await firstValueFrom(
      this.router.routerState.root.queryParamMap.pipe(
        map((query) => {
          this.vkId.setQueryParams();
          return query.get(TABLE) || tableOfPage;
        }),
        filter((address) => !!address),
      ),
    );
    if (!this.platform.isWeb) this.address.removeParam(TABLE);
    const register = () => void this.registerTable(table!);
    // The guest has just come back from VK ID: the table waits until that login is done.
    if (this.vkId.getPayload()) this.vkId.setAfterAuthAction(register);
    else register();
  }

  /**
   * A link takes nothing away that the guest has begun: it waits until the city is chosen, a login has ended, an alert is
   * answered, and an order is paid and its outcome read.
   */
  private async guestIsFree(): Promise<void> {
    await this.city.settled();
    await loginEnds(this.modals);
    await this.alerts.answered();
    await firstValueFrom(this.isOrdering$.pipe(filter((isOrdering) => !isOrdering)));
  }

  private async registerTable(address: string): Promise<void> {
    await this.guestIsFree();
    this.actions.doAction({
      action: NavigationActionCode.REGISTER_DESK_FROM_DEEPLINK,
      action_param: address,
    });
  }
}
