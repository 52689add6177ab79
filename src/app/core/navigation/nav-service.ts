import { inject, Injectable } from '@angular/core';
import { AppLauncher } from '@capacitor/app-launcher';
import { NavController } from '../kit';
import { isSafeAddress, withScheme } from '../../../shared/address-guard';
import { ModalCtrlService, type SheetArguments } from '../modals/modal-ctrl-service';
import type { SheetName, SheetResult } from '../modals/sheets';
import { GlobalWindow } from '../platform/global-window';
import { PlatformService } from '../platform/platform-service';
import { ProfileTab } from '../platform/profile-tab';
import { AppLoadingStateService } from '../store/app/app-loading-state-service';
import { WidgetPopups } from '../widget-popups/widget-popups';

const FOR_ANOTHER_APP = /^(?!https?:)[a-z][a-z\d+.-]*:/i;

type RootOptions = Parameters<NavController['navigateRoot']>[1];

/** One named operation for each place that a screen can send the guest to. */
@Injectable({ providedIn: 'root' })
export class NavService {
  private readonly kit = inject(NavController);
  private readonly modals = inject(ModalCtrlService);
  private readonly popups = inject(WidgetPopups);
  private readonly platform = inject(PlatformService);
  private readonly loadingState = inject(AppLoadingStateService);
  private readonly window = inject(GlobalWindow);

  /** Back to the main page: the pages in between are done with. */
  main(): Promise<boolean> {
    return this.home({ replaceUrl: true });
  }

  /** To the main page as by a tab: a browser's "back" returns from there. */
  home(options?: RootOptions): Promise<boolean> {
    return this.navigateRoot('/main', { animated: true, animationDirection: 'back', ...options });
  }

  async mainWithReload(): Promise<void> {
    await this.main();
    await this.kit.returned(); // or the page before would be loaded anew
    this.window.location.reload();
  }

  /** Loads an address as a new page, behind the splash screen. Without an address the app itself is loaded anew. */
  urlWithReload(address = this.window.location.pathname): void {
    if (!this.isAllowed(address)) return;
    this.loadingState.setSplashScreenState(true);
    this.window.location.href = address;
  }

  navigateRoot(address: string, options?: RootOptions): Promise<boolean> {
    return this.kit.navigateRoot(address, options);
  }

  contentList(id: string): Promise<boolean> {
    return this.forward(`/content/list/${id}`);
  }

  contentShow(id: string): Promise<boolean> {
    return this.forward(`/content/show/${id}`);
  }

  profileView(tab?: ProfileTab): Promise<boolean> {
    return this.forward('/profile/view', undefined, tab);
  }

  profileEdit(): Promise<boolean> {
    return this.profileView(ProfileTab.INFO);
  }

  profileEditAndScrollBottom(tab?: ProfileTab, isEditProfile = false): Promise<boolean> {
    return this.forward('/profile/view', { isEditProfile }, tab);
  }

  brandsList(): Promise<boolean> {
    return this.forward('/brands/list');
  }

  recipesList(): Promise<boolean> {
    return this.forward('/recipes/list');
  }

  purchaseList(): Promise<boolean> {
    return this.forward('/purchase/list');
  }

  inviteFriend(): Promise<boolean> {
    return this.forward('/invite_friend/code');
  }

  /** As a list, or on the map. */
  salePointList(openList = false): Promise<boolean> {
    return this.forward('/sale_point/list', { openList });
  }

  redirectUpdate(): Promise<boolean> {
    return this.forward('/redirect_update_page');
  }

  shop(): Promise<boolean> {
    return this.shopCategoryList();
  }

  /**
   * Loads the page also when the guest is on it already: its guard has to ask for the brand, which a menu item may have
   * taken out of the order.
   */
  shopCategoryList(categoryId?: string): Promise<boolean> {
    const query = { isScrollToCategory: categoryId !== undefined, categoryId };
    return this.kit.navigateForward('/shop/category-list', {
      queryParams: asTexts(query),
      onSameUrlNavigation: 'reload',
    });
  }

  /** The address names the menu, because "back" may lead here after the guest has turned to another brand. */
  shopProductList(categoryId: string, menu?: string | null): Promise<boolean> {
    return this.forward(`/shop/product-list/${categoryId}`, menu ? { menu } : undefined);
  }

  shopCart(): Promise<boolean> {
    return this.forward('/shop/cart');
  }

  /** The cart takes the place of the current page: "back" does not lead to that one any more. */
  shopCartInstead(): Promise<boolean> {
    return this.kit.navigateBack('/shop/cart');
  }

  shopOrder(): Promise<boolean> {
    return this.forward('/shop/order');
  }

  presentBonus(): Promise<boolean> {
    return this.forward('/present_bonus');
  }

  promocode(): Promise<boolean> {
    return this.forward('/promocode');
  }

  feedbackList(): Promise<boolean> {
    return this.forward('/feedback/list');
  }

  signUp(): Promise<boolean> {
    return this.forward('/sign_up');
  }

  socialList(): Promise<boolean> {
    return this.forward('/social/list');
  }

  socialEarnBonusList(): Promise<boolean> {
    return this.forward('/social/earn_bonus_list');
  }

  socialEarnBonusItem(type: string, id: string): Promise<boolean> {
    return this.forward(`/social/earn_bonus_item/${type}/${id}`);
  }

  offlinePage(): Promise<boolean> {
    return this.forward('/offline');
  }

  /** Covers the current page, which can't load before the choice. The address stays: the next start leads there. */
  setCountry(): Promise<boolean> {
    return this.kit.navigateForward('/set_country_page', { skipLocationChange: true });
  }

  /** A page to which a text leads. The sheet or the widget's popup with the text would cover it. */
  async pageOfText(path: string): Promise<boolean> {
    await Promise.all([this.modals.removeAllModals(), this.popups.closeAll()]);
    return this.forward(path);
  }

  /** The one way out of the app: to the phone's own handler for the address, or into a new tab. */
  async externalUrl(written: string): Promise<void> {
    const address = withScheme(written);
    if (!this.isAllowed(address)) return;
    if (!this.platform.isNativePlatform()) return this.leaveInBrowser(address);
    try {
      await AppLauncher.openUrl({ url: new URL(address).href }); // an iPhone knows no address with Russian letters
    } catch (error) {
      console.error(error);
    }
  }

  openModal<Name extends SheetName>(name: Name, ...args: SheetArguments<Name>): Promise<SheetResult<Name>> {
    return this.modals.openModal(name, ...args);
  }

  /**
   * Safari opens a tab only within the tap itself. When the address comes later, the page itself goes there, and "back"
   * leads to the app again. So it does for a call or a letter, which leave the page where it is: a tab would stay empty.
   */
  private leaveInBrowser(address: string): void {
    const tab = !FOR_ANOTHER_APP.test(address) && this.window.open(address, '_blank');
    if (!tab) this.window.location.href = address;
    else tab.opener = null; // the other site could lead the app elsewhere
  }

  private forward(path: string, query?: Record<string, unknown>, fragment?: string): Promise<boolean> {
    return this.kit.navigateForward(path, { queryParams: query && asTexts(query), fragment });
  }

  /** Whether the address may be opened. If not, the console tells. */
  isAllowed(address: string): boolean {
    const allowed = isSafeAddress(address);
    if (!allowed) console.warn('An address that is empty or could run code was not opened');
    return allowed;
  }
}

/** The kit hands the values to the router as they are, and the router would write a missing one as "undefined". */
function asTexts(query: Record<string, unknown>): Record<string, string> {
  const given = Object.entries(query).filter(([, value]) => value !== undefined);
  return Object.fromEntries(given.map(([name, value]) => [name, String(value)]));
}
