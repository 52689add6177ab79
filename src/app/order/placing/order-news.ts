import { inject, Injectable } from '@angular/core';
import { AlertService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { OfflinePageHold } from '../../core/network';
import { OrderType } from '../../core/platform';
import { VariablesStateService } from '../../core/texts';
import { PopoverCtrlService, RegDeskPopoverTemplateAcceptedOrderComponent } from '../popovers';
import { orderNumber, type PlacedOrder } from '../result-sheet/placed-order';
import { type LastOrder, LastOrderStore, type News } from './last-order-store';
import { quietly } from './quietly';
import { UnansweredOrder } from './unanswered-order';

const UNCONFIRMED = 'Оплата ещё не подтверждена';
const TEXTS = {
  table: 'Заказ принят. Если он ещё не оплачен, воспользуйтесь кнопкой «Официант» в нижнем меню.',
  failed: 'Возникла ошибка при оплате заказа.<br>Попробуйте еще раз.',
  unknown: 'Мы пока не знаем, прошла ли оплата. Проверьте свои заказы, чтобы не заплатить дважды.',
  unconfirmed:
    'Банк сообщил об успешной оплате, подтверждение придёт позже. Заказ вы найдёте среди своих заказов.',
};

/** The one way by which a guest hears what has become of an order. */
@Injectable({ providedIn: 'root' })
export class OrderNews {
  private readonly alerts = inject(AlertService);
  private readonly nav = inject(NavService);
  private readonly texts = inject(VariablesStateService);
  private readonly popovers = inject(PopoverCtrlService);
  private readonly offlinePage = inject(OfflinePageHold);
  private readonly lastOrder = inject(LastOrderStore);
  private readonly unanswered = inject(UnansweredOrder);

  /**
   * Until the guest has closed what tells the news, each new start of the app tells them again. `isNew`: the guest has
   * just ordered, and is led on from there. Whoever hears of an earlier order may be busy with the next.
   */
  async tell(last: LastOrder, news: News, isNew = true): Promise<void> {
    this.lastOrder.note(last.order, { unread: news });
    const isRead = await this.offlinePage.during(() => quietly(() => this.show(last, news, isNew)));
    if (isRead) this.lastOrder.noteRead(last.order);
  }

  /** Shows the order's number, or why there is no order. Answers whether it has been read. */
  async showResult(orderType: OrderType | null, order: PlacedOrder, movesOn = true): Promise<boolean> {
    const cssClass = order.continue_payment ? 'medium-height' : 'auto-height';
    const inputs = { orderType, result: order, ...(!movesOn && { movesOn }) };
    const openSheet = () => this.nav.openModal('ShopOrderResultModal', { cssClass }, inputs);
    if (await quietly(async () => (await openSheet()) === undefined)) return true;
    // The sheet was refused or taken away, or its code has not come.
    const label = this.texts.getVariable('modal.orderResult.orderNumberLabel');
    const isRead = order.error
      ? await this.alerts.error(order.error)
      : await this.alerts.alert('Заказ принят', `${label} ${orderNumber(order)}`);
    if (movesOn) void this.nav.main();
    return isRead;
  }

  /** Answers whether it has been read. */
  private async show({ order, typeCode, money }: LastOrder, news: News, isNew: boolean): Promise<boolean> {
    if (news === 'number') return this.showResult(typeCode ? new OrderType(typeCode) : null, order, isNew);
    if (news === 'failed') return this.alerts.error(TEXTS.failed);
    if (news === 'unknown') return this.unanswered.sendToOrders(UNCONFIRMED, TEXTS.unknown);
    if (news === 'unconfirmed') return this.alerts.alert(UNCONFIRMED, TEXTS.unconfirmed);
    const openPopover = () => this.popovers.createPopover(RegDeskPopoverTemplateAcceptedOrderComponent);
    const isAccepted = isNew && !money && (await quietly(openPopover))?.data === true;
    return isAccepted || this.alerts.alert('', TEXTS.table);
  }
}
