import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OrderType } from '../../core/platform';
import { OrderStateService } from '../../core/store';
import { VariablesStateService } from '../../core/texts';
import { withoutOrdered } from '../cart/ordered-lines';
import { OrderCartStateService } from '../params/order-cart-state-service';
import { PopoverCtrlService, RegDeskPopoverTemplateAcceptedOrderComponent } from '../popovers';
import { orderNumber, type PlacedOrder } from '../result-sheet/placed-order';
import { isRecent, type LastOrder, LastOrderStore, type News } from './last-order-store';
import { quietly } from './quietly';
import { UnansweredOrder } from './unanswered-order';

/** With the order these pages lose what they show. At a start there may be no page yet. */
const ORDER_PAGES = ['/', '/shop/cart', '/shop/order'];
const ACCEPTED = 'Заказ принят';
const UNCONFIRMED = 'Оплата ещё не подтверждена';
const TEXTS = {
  payWaiter: 'Если он ещё не оплачен, воспользуйтесь кнопкой «Официант» в нижнем меню.',
  failed: 'Возникла ошибка при оплате заказа.<br>Попробуйте еще раз.',
  unknown: 'Мы пока не знаем, прошла ли оплата. Проверьте свои заказы, чтобы не заплатить дважды.',
  unconfirmed:
    'Банк сообщил об успешной оплате, подтверждение придёт позже. Заказ вы найдёте среди своих заказов.',
};

interface Situation {
  /** The guest has just ordered, and is led on from the order's pages. True when not given. */
  isNew?: boolean;
  /** The guest has just tapped the order button, and must not think that this tap has ordered anything. */
  hasTapped?: boolean;
}

/** The one way by which a guest hears what has become of an order. */
@Injectable({ providedIn: 'root' })
export class OrderNews {
  private readonly alerts = inject(AlertService);
  private readonly nav = inject(NavService);
  private readonly router = inject(Router);
  private readonly texts = inject(VariablesStateService);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly orderState = inject(OrderStateService);
  private readonly orderCart = inject(OrderCartStateService);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly unanswered = inject(UnansweredOrder);

  /**
   * Until the guest has closed what tells the news, each new start of the app tells them again; that an order stands,
   * for three hours.
   */
  async tell(last: LastOrder, news: News, situation: Situation = {}): Promise<void> {
    this.lastOrder.note(last, { unread: news });
    if (await quietly(() => this.show(last, news, situation))) this.lastOrder.noteRead(last);
  }

  /** Shows the order's number, or why there is no order. Answers whether it has been read. */
  async showResult(last: LastOrder, { isNew = true, hasTapped = false }: Situation = {}): Promise<boolean> {
    const { order, typeCode, table } = last;
    const orderType = typeCode ? new OrderType(typeCode) : null;
    const hasMore = Object.keys(withoutOrdered(this.orderCart.cart!)).length > 0;
    const isNextOpen = hasTapped && (hasMore || !isRecent(last));
    const earlierDay = isNextOpen || !isRecent(last) ? dayOf(last) : ''; // thanks are for a new order
    const movesOn = isNew && !earlierDay && !hasMore && ORDER_PAGES.includes(this.router.url);
    const cssClass = order.continue_payment ? 'medium-height' : 'auto-height';
    const inputs = { orderType, result: order, table, earlierDay, isNextOpen, movesOn };
    const openSheet = () => this.nav.openModal('ShopOrderResultModal', { cssClass }, inputs);
    const isSeen = await quietly(async () => (await openSheet()) === undefined);
    // Else the sheet was refused or taken away, or its code has not come.
    const isRead = isSeen || (await this.showInWords(order, earlierDay, isNextOpen));
    // The sheet leads on by itself, but a payment always ends on the main page.
    if (movesOn && (!isSeen || order.continue_payment)) void this.nav.main();
    return isRead;
  }

  private showInWords(order: PlacedOrder, earlierDay: string, isNextOpen: boolean): Promise<boolean> {
    if (order.error) return this.alerts.error(order.error);
    const number = `${this.texts.getVariable('modal.orderResult.orderNumberLabel')} ${orderNumber(order)}`;
    const header = earlierDay ? `Ваш заказ от ${earlierDay}` : ACCEPTED;
    return this.alerts.alert(header, isNextOpen ? `${number}<br>Новый заказ ещё не оформлен.` : number);
  }

  /** Answers whether it has been read. */
  private async show(last: LastOrder, news: News, situation: Situation): Promise<boolean> {
    if (news === 'number') return this.showResult(last, situation);
    if (news === 'failed') return this.alerts.error(TEXTS.failed);
    if (news === 'unknown') return this.unanswered.sendToOrders(UNCONFIRMED, TEXTS.unknown);
    if (news === 'unconfirmed') return this.alerts.alert(UNCONFIRMED, TEXTS.unconfirmed);
    const openPopover = () => this.popovers.createPopover(RegDeskPopoverTemplateAcceptedOrderComponent);
    if (situation.isNew !== false && !last.money && (await quietly(openPopover))?.data === true) return true;
    return this.alerts.alert('', `${ACCEPTED}. ${this.orderState.table ? TEXTS.payWaiter : ''}`.trim());
  }
}

/** Such as "25 декабря". */
function dayOf({ touchedAt }: LastOrder): string {
  return new Date(touchedAt).toLocaleDateString('ru', { day: 'numeric', month: 'long' });
}
