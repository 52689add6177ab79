import { DOCUMENT } from '@angular/common';
import { inject, Injectable, Injector } from '@angular/core';
import { Router } from '@angular/router';
import { CodeLoader, ORDER_IS_BACK } from '../../core/areas';
import { OVER_THE_PAGE } from '../../core/kit';
import { NavService } from '../../core/navigation';
import { INTO_THE_SHOP, NavigationActionCode as Code } from '../../core/platform';
import { NavigationActionService } from '../../shell/actions';
import { WidgetService } from '../../shell/widgets';

/** What the server says a tap on a block does. */
export interface BlockTap {
  action?: string;
  param?: string;
  title?: string;
  /** The showcase that the tap leads to. */
  showCaseId?: string;
  /** Whether the action itself learns of the showcase, or only the question before it. */
  opensInShowCase?: boolean;
  /** The actions after which the shop remembers the showcase. */
  remembered?: readonly string[];
  /** Opens a content item as a page, not in a sheet. */
  isContentPage?: boolean;
}

export const SHOW_WIDGET = 'wexor_widget';
/** The ways from a block into a part of the shop. */
export const INTO_A_GROUP: readonly string[] = [Code.SHOP_GROUP, Code.SHOP_PRODUCT];

@Injectable({ providedIn: 'root' })
export class BlockTapService {
  private readonly document = inject(DOCUMENT);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly code = inject(CodeLoader);
  private readonly orderIsBack = inject(ORDER_IS_BACK);
  private readonly nav = inject(NavService);
  private readonly actions = inject(NavigationActionService);
  private readonly widgets = inject(WidgetService);

  /** Gives whether the tap went on: the shop may have a question first, and the guest may turn back. */
  async follow(tap: BlockTap): Promise<boolean> {
    const { action, param, title, showCaseId = '', remembered, isContentPage, opensInShowCase = true } = tap;
    if (!action) return true;
    if (INTO_THE_SHOP.includes(action)) {
      const shop = await this.shop();
      if (!(await shop.mayGoOn(action, showCaseId))) return false;
      if (remembered?.includes(action)) shop.remember(action, showCaseId);
    }
    if (action === SHOW_WIDGET) {
      await this.code.load(() => this.showWidget(param ?? ''));
    } else if (action === Code.CONTENT_ITEM && !isContentPage) {
      void this.openContent(param);
    } else {
      this.actions.doAction({
        action,
        action_param: param,
        title,
        showCaseId: opensInShowCase ? tap.showCaseId : undefined,
      });
    }
    return true;
  }

  /** Only the shop's question, for a tap that has gone on by another way. */
  async askShop(action: string, showCaseId = ''): Promise<void> {
    await (await this.shop()).mayGoOn(action, showCaseId);
  }

  /** Settles with what the sheet was closed with. */
  openContent(itemId?: string, properties: { closeAll?: boolean } = {}): Promise<unknown> {
    return this.nav.openModal('ContentShowModal', { cssClass: 'auto-height' }, { itemId, ...properties });
  }

  /** A widget may come late, and would then lie over what the guest has turned to meanwhile. */
  private showWidget(hash: string): Promise<void> {
    const { router } = this;
    const page = router.url;
    const isWanted = () =>
      router.url === page && !router.currentNavigation() && !this.document.querySelector(OVER_THE_PAGE);
    return this.widgets.show(hash, null, undefined, isWanted);
  }

  private async shop() {
    const [{ ShopTaps }] = await this.code.load(() =>
      Promise.all([import('./shop-taps'), this.orderIsBack()]),
    );
    return this.injector.get(ShopTaps);
  }
}
