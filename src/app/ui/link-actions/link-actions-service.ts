import { inject, Injectable } from '@angular/core';
import { DEPLOYMENT } from '../../../deployment/deployment';
import { AlertService } from '../../core/alerts';
import { ModalCtrlService } from '../../core/modals';
import { NavService } from '../../core/navigation';
import { NavigationActionCode } from '../../core/platform';
import type { ContentItem } from '../../core/server';
import { VariablesStateService } from '../../core/texts';
import { NavigationActionService } from '../../shell/actions';
import { CustomContentService, type Place } from './custom-content-service';

/** What a tap changes of the order; the order area has it. */
export interface OrderBrand {
  readonly brandId: string | null | undefined;
  /** Orders from this brand. False when the guest would rather stay where they are, with the cart that they have. */
  take(id: string): Promise<boolean>;
}

interface LinkAction {
  /** The class that the brand gives an element of its text. */
  name: string;
  /** Nothing after it is looked at. */
  last?: boolean;
  run(element: Element, tap: Event): unknown;
}

/**
 * The brand marks elements of its texts with agreed classes, which make them buttons. A screen hands every tap inside
 * such a text to the method of its kind.
 */
@Injectable({ providedIn: 'root' })
export class LinkActionsService {
  private readonly actions = inject(NavigationActionService);
  private readonly alerts = inject(AlertService);
  private readonly content = inject(CustomContentService);
  private readonly modals = inject(ModalCtrlService);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);

  onContentPage(tap: Event, item: ContentItem, order: OrderBrand): Promise<void> {
    return run(tap, [
      {
        name: 'order-delivery',
        last: true,
        run: async () => {
          if (!(await takeBrand(item.physical_sale_point?.organization_brand_ids, order))) return;
          this.openShop('modal.defaultContent.shopActionTitle');
        },
      },
      ...this.ofEveryContent(item),
      { name: 'close-window', run: () => this.nav.main() },
      this.telephone,
    ]);
  }

  onContentModal(tap: Event, item: ContentItem, order: OrderBrand): Promise<void> {
    return run(tap, [
      {
        name: 'order-delivery',
        last: true,
        run: async () => {
          if (!(await takeBrand(item.physical_sale_point?.organization_brand_ids, order))) return;
          await this.modals.closeModal('isActionAndCloseModals');
          this.openShop('modal.defaultContent.shopActionTitle');
        },
      },
      ...this.ofEveryContent(item),
      { name: 'close-window', run: () => this.modals.closeModal() },
      { name: 'booking-celvaro', run: () => this.openInside(DEPLOYMENT.celvaroBookingUrl, 'бронь') },
      { name: 'take-gift-celvaro', run: (link) => this.openGift(link) },
    ]);
  }

  /** For the contents of the brand rellisk, which has classes of its own. */
  onRelliskContent(tap: Event): Promise<void> {
    const action = (name: string, action: string, title: string, last = false): LinkAction => ({
      name,
      last,
      run: () => this.actions.doAction({ action, title }),
    });
    return run(tap, [
      action('earn-bonuses', NavigationActionCode.SOCIAL_EARN_BONUS, 'Заработай бонусы', true),
      action('invite-friend', NavigationActionCode.INVITE_FRIEND_CODE, 'Пригласи друга', true),
      action('present-bonuses', NavigationActionCode.PRESENT_BONUS, 'Подари бонусы'),
      this.telephone,
    ]);
  }

  onSalePoint(tap: Event, place: Place, brandIds: string | undefined, order: OrderBrand): Promise<void> {
    return run(tap, [
      {
        name: 'order-delivery',
        last: true,
        run: async () => {
          if (!(await takeBrand(brandIds, order))) return;
          await this.modals.closeModal();
          this.openShop('modal.salePointFullInfo.navigateTitle');
        },
      },
      this.menu('modal.salePointFullInfo.menuLabel'),
      { name: 'route', run: () => this.content.openRoute(place) },
      this.booking,
      {
        name: 'yandex-taxi',
        run: () =>
          this.content.openOrderTaxi(place, {
            header: 'global.errorLabel',
            message: 'modal.salePointFullInfo.errorLocation',
          }),
      },
    ]);
  }

  private readonly booking: LinkAction = {
    name: 'booking',
    run: () => this.actions.doAction({ action: NavigationActionCode.SIGNUP, action_param: '' }),
  };

  /** A true link has been opened on the tap's way down, as every link of a text is: once more would call twice. */
  private readonly telephone: LinkAction = {
    name: 'telephone',
    run: (link, tap) => tap.defaultPrevented || this.content.clickTelephone(link.getAttribute('href') ?? ''),
  };

  private ofEveryContent(item: ContentItem): LinkAction[] {
    const place = readPlace(item.physical_sale_point?.address_coord);
    return [
      this.booking,
      this.menu('modal.defaultContent.menuActionTitle'),
      { name: 'route', run: () => place && this.content.openRoute(place) },
      {
        name: 'yandex-taxi',
        run: () =>
          place
            ? this.content.openOrderTaxi(place)
            : this.alerts.alert(
                this.texts.getVariable('modal.defaultContent.yandexTaxi.coordsError.header'),
                this.texts.getVariable('modal.defaultContent.yandexTaxi.coordsError.message'),
              ),
      },
    ];
  }

  /** The third class of such an element is the address of the menu. */
  private menu(titleKey: string): LinkAction {
    return {
      name: 'menu',
      run: (link) => this.openInside(link.classList[2], this.texts.getVariable(titleKey)),
    };
  }

  /** When the gift leads elsewhere, the sheet under it must not cover the way. */
  private async openGift(link: Element): Promise<void> {
    const inputs = { itemId: DEPLOYMENT.celvaroGiftItemId };
    const answer = await this.modals.openModal(
      'DefaultContentModalComponent',
      { cssClass: 'medium-height' },
      inputs,
    );
    if (answer === 'isActionAndCloseModals') await this.modals.closeSheetOf(link, answer);
  }

  private openInside(action_param: string, title: string): void {
    this.actions.doAction({ action: NavigationActionCode.URL_INTERNAL, action_param, title });
  }

  private openShop(titleKey: string): void {
    this.actions.doAction({ action: NavigationActionCode.SHOP, title: this.texts.getVariable(titleKey) });
  }
}

/**
 * The tap may hit a picture or a bold word inside the element. One with several of the classes runs each of their
 * actions, one after another.
 */
async function run(tap: Event, actions: readonly LinkAction[]): Promise<void> {
  const element = (tap.target as Element).closest(actions.map(({ name }) => `.${name}`).join());
  for (const action of actions) {
    if (!element?.classList.contains(action.name)) continue;
    await action.run(element, tap);
    if (action.last) return;
  }
}

async function takeBrand(brandIds: string | undefined, order: OrderBrand): Promise<boolean> {
  const brandId = brandAmong(brandIds, order);
  return !brandId || order.take(brandId);
}

/** Of the brands of a sale point, written as "{12,14}": the order's own, else the first. */
function brandAmong(brandIds: string | undefined, order: OrderBrand): string | undefined {
  const ids = withoutBrackets(brandIds)?.match(/[^,\s]+/g);
  return ids?.find((id) => id === String(order.brandId)) ?? ids?.[0];
}

function withoutBrackets(text: string | undefined): string | undefined {
  return text?.slice(1, -1);
}

/** "[37.61,55.75]": the longitude comes first. */
function readPlace(coordinates: string | undefined): Place | undefined {
  const [longitude, latitude] = withoutBrackets(coordinates)?.split(',') ?? [];
  return longitude && latitude ? { latitude, longitude } : undefined;
}
