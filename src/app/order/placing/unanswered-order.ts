import { inject, Injectable } from '@angular/core';
import { ToastControllerService } from '../../core/alerts';
import { NavService } from '../../core/navigation';
import { UnansweredCall } from '../../core/unanswered';
import { CartTabs } from '../cart/cart-tabs';
import { OrderTelling } from '../telling/order-telling';

const AGAIN = 'Заказать ещё раз';
const LOST = {
  header: 'Заказ мог быть принят',
  message: 'Связь прервалась, и ответ не пришёл. Проверьте свои заказы, чтобы не заказать дважды.',
};
const KEY = 'isOrderUnanswered';
const TOLD = ' told';

/** An order whose answer is awaited, or has never come. */
@Injectable({ providedIn: 'root' })
export class UnansweredOrder extends UnansweredCall {
  private readonly nav = inject(NavService);
  private readonly toasts = inject(ToastControllerService);
  private readonly telling = inject(OrderTelling);
  private readonly tabs = inject(CartTabs);

  constructor() {
    super(KEY, { ...LOST, yesText: AGAIN });
  }

  /** Until the answer is there, the server hears of no other type or place, and other tabs say nothing of the order. */
  override send<Reply>(post: () => Promise<Reply>): Promise<Reply> {
    const answer = this.telling.holdFor(super.send(post));
    this.tabs.noteOrder(answer);
    return this.toasts.showWhile(answer, 'Отправляем заказ…');
  }

  /** Of an order whose payment nobody has confirmed or refused yet. */
  warnOfPayment(): Promise<boolean> {
    return this.warn({
      header: 'Прошлый заказ мог быть оплачен',
      message: 'Подтверждения оплаты пока нет. Проверьте свои заказы, чтобы не заказать дважды.',
      yesText: AGAIN,
    });
  }

  /** Tells once that the order may have been taken. Whoever gives up then would have paid without knowing it. */
  async tell(): Promise<void> {
    if (!this.isOpen || this.settings.get(KEY)?.endsWith(TOLD)) return;
    if (await this.sendToOrders(LOST.header, LOST.message)) this.note(TOLD);
  }

  /** Shows what only the guest's own orders can answer, with the way to them. Answers whether it has been read. */
  async sendToOrders(header: string, message: string): Promise<boolean> {
    const yesText = this.texts.getVariable('my-purchases.header.title');
    const noText = this.texts.getVariable('global.closeLabel');
    const goesThere = await this.alerts.confirm({ header, message, noText, yesText });
    if (goesThere) void this.nav.purchaseList();
    return goesThere !== undefined;
  }
}
