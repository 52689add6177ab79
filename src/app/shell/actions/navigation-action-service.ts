import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { type ActionHandler, AreasService } from '../../core/areas';
import { AuthService } from '../../core/identity';
import { NavService } from '../../core/navigation';
import { GlobalWindow, NavigationActionCode as Code, PlatformService } from '../../core/platform';
import { AppSettingsStateService } from '../../core/store';
import { ExternalBrowser } from '../external-browser/external-browser';
import { LeftMenuService } from '../menus/left-menu-service';
import type { NavigationAction } from './navigation-action';
import { withScheme } from '../../../shared/address-guard';

const PAYMENT_CODE_TYPE = 1;

/** Does what an action code of the server says: opens a page, a sheet or a link, or asks a question. */
@Injectable({ providedIn: 'root' })
export class NavigationActionService {
  private readonly areas = inject(AreasService);
  private readonly window = inject(GlobalWindow);
  private readonly nav = inject(NavService);
  private readonly auth = inject(AuthService);
  private readonly platform = inject(PlatformService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly leftMenu = inject(LeftMenuService);

  private readonly handlers: Record<Code, ActionHandler> = {
    [Code.MENU]: () => this.leftMenu.open(),
    [Code.HOME]: () => this.nav.home(),
    [Code.HOME_AND_RELOAD]: this.ofItsArea(Code.HOME_AND_RELOAD),
    [Code.CATALOG]: () => {
      this.areas.call('leaveShowCase').catch(console.warn);
      return this.nav.shopCategoryList();
    },
    [Code.FEEDBACK]: this.withLogin(() => this.nav.feedbackList()),
    [Code.GIVE_FEEDBACK]: this.withLogin(() =>
      this.nav.openModal('FeedbackAddModal', { cssClass: 'auto-height' }),
    ),
    [Code.PURCHASE_HISTORY]: this.withLogin(() => this.nav.purchaseList()),
    [Code.SALE_POINT_LIST]: () => this.nav.salePointList(true),
    [Code.SALE_POINT_MAP]: () => this.nav.salePointList(false),
    [Code.INVITE_FRIEND_CODE]: this.withLogin(() => this.nav.inviteFriend()),
    [Code.PRESENT_BONUS]: this.withLogin(() => this.nav.presentBonus()),
    [Code.PROMOCODE]: this.withLogin(() => this.nav.promocode()),
    [Code.SHOP]: (param, _title, showCaseId) =>
      this.withLogin(this.ofItsArea(Code.SHOP))(param || (showCaseId ?? undefined)),
    [Code.PROFILE_CHANGE]: this.withLogin(() => this.nav.profileEditAndScrollBottom(undefined, true)),
    [Code.PROFILE]: this.withLogin(() => this.nav.profileView()),
    [Code.SIGNUP]: this.withLogin(() => this.nav.openModal('SignupModal', { cssClass: 'medium-height' })),
    [Code.MESSAGES]: this.withLogin(() =>
      this.nav.openModal('MessagesListModal', { cssClass: 'large-height' }),
    ),
    [Code.KIOSK_RECIPES]: this.withLogin(() => this.nav.recipesList()),
    [Code.SOCIAL_LIST]: () => this.nav.socialList(),
    [Code.SOCIAL_EARN_BONUS]: this.withLogin(() => this.nav.socialEarnBonusList()),
    [Code.URL_INTERNAL]: (url = '', title) => this.openInside(withScheme(url), title),
    [Code.URL_EXTERNAL]: (url = '') => this.openOutside(withScheme(url)),
    [Code.CONTENT_CATEGORY]: (id = '') => this.nav.contentList(id),
    [Code.CONTENT_ITEM]: (id = '') => this.nav.contentShow(id),
    [Code.SHOP_GROUP]: (id = '', _title, showCaseId) => this.nav.shopProductList(id, showCaseId),
    [Code.SHOP_PRODUCT]: (productId, _title, showCaseId) =>
      this.nav.openModal(
        'ShopProductViewModal',
        { cssClass: 'auto-height' },
        {
          productId,
          showCaseId,
          fromMainRecommendation: true,
        },
      ),
    [Code.CROSS]: this.withLogin(() => this.nav.openModal('CrossModal')),
    [Code.REGISTER_DESK]: this.withLogin(this.ofItsArea(Code.REGISTER_DESK)),
    [Code.REGISTER_DESK_FROM_DEEPLINK]: this.withLogin(this.ofItsArea(Code.REGISTER_DESK_FROM_DEEPLINK)),
    [Code.CALL_WAITER]: this.withLogin(this.ofItsArea(Code.CALL_WAITER)),
    [Code.INDENT_CODE]: this.withLogin(() =>
      this.nav.openModal(
        'OrderCodePage',
        { cssClass: 'large-height' },
        {
          cardPaymentEnabled: false,
          cardPaymentSelected: false,
          codeTypeCommon: this.settings.common_code_type,
          codeTypePayment: PAYMENT_CODE_TYPE,
          commonCodeEnabled: true,
        },
      ),
    ),
    [Code.CART]: this.withLogin(this.ofItsArea(Code.CART)),
  };

  /** Starts the action and returns at once. */
  doAction({ action, action_param, title = '', showCaseId = null }: NavigationAction): void {
    const code = this.replaceCode(action);
    const handler = Object.hasOwn(this.handlers, code) && this.handlers[code as Code];
    if (handler) void handler(action_param ?? undefined, title, showCaseId);
    else console.error('NavigationActionService: action not found:', code, action_param);
  }

  /**
   * Starts the action when what covers its place has gone away. What leads out of the app starts at once: a browser
   * opens a new tab only within the tap.
   */
  async doActionAfter(clear: () => Promise<unknown>, action: NavigationAction): Promise<void> {
    const leadsOut = action.action === Code.URL_EXTERNAL;
    if (leadsOut) this.doAction(action);
    await clear();
    if (!leadsOut) this.doAction(action);
  }

  /** Makes an action ask for a login first. It then gets `param` only. */
  withLogin(handler: ActionHandler): ActionHandler {
    return async (param) => {
      if (
        this.auth.isLogged() ||
        (await this.nav.openModal('LoginPage', { cssClass: 'large-height' })) === true
      )
        await handler(param);
    };
  }

  /** Android's web view can't show a PDF by itself, so the app shows it. */
  isPdfLinkAndroid(url: string): boolean {
    return this.platform.isAndroid && url.split('.').at(-1)?.toLowerCase() === 'pdf';
  }

  /** Some organisations show the catalogue instead of the main page, or of the category pages. */
  private replaceCode(code: string): string {
    if (code === Code.HOME && this.settings.mainPageTypeCatalog) return Code.CATALOG;
    if (code === Code.SHOP_GROUP && this.settings.categoriesTypeSlider) return Code.SHOP;
    return code;
  }

  private ofItsArea(code: Code): ActionHandler {
    return (...args) => this.areas.runAction(code, ...args);
  }

  private async openInside(url: string, title = ''): Promise<void> {
    if (this.platform.isNativePlatform() && !this.isPdfLinkAndroid(url)) await this.nav.externalUrl(url);
    else if (this.nav.isAllowed(url))
      await this.nav.openModal('UrlInternalModal', { cssClass: 'large-height' }, { url, title });
  }

  private async openOutside(url: string): Promise<void> {
    if (!this.nav.isAllowed(url)) return;
    if (this.platform.isAndroid) this.window.open(url, '_system');
    else if (this.platform.isIos && Capacitor.isPluginAvailable('ExternalBrowser'))
      await ExternalBrowser.open({ url });
    else await this.nav.externalUrl(url); // only some native shells have that plugin; it is in no package
  }
}
