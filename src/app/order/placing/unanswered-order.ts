import { Injectable } from '@angular/core';
import { UnansweredCall } from '../../core/server';

const AGAIN = 'Заказать ещё раз';

/** An order whose answer never came. */
@Injectable({ providedIn: 'root' })
export class UnansweredOrder extends UnansweredCall {
  constructor() {
    super('isOrderUnanswered', {
      header: 'Заказ мог быть принят',
      message: 'Связь прервалась, и ответ не пришёл. Проверьте свои заказы, чтобы не заказать дважды.',
      yesText: AGAIN,
    });
  }

  /** Of an order whose payment nobody has confirmed or refused yet. */
  warnOfPayment(): Promise<boolean> {
    return this.warn({
      header: 'Прошлый заказ мог быть оплачен',
      message: 'Подтверждения оплаты пока нет. Проверьте свои заказы, чтобы не заказать дважды.',
      yesText: AGAIN,
    });
  }
}
