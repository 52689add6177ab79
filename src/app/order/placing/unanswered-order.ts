import { Injectable } from '@angular/core';
import { UnansweredCall } from '../../core/server';

/** An order whose answer never came. */
@Injectable({ providedIn: 'root' })
export class UnansweredOrder extends UnansweredCall {
  constructor() {
    super('isOrderUnanswered', {
      header: 'Заказ мог быть принят',
      message: 'Связь прервалась, и ответ не пришёл. Проверьте свои заказы, чтобы не заказать дважды.',
      yesText: 'Заказать ещё раз',
    });
  }
}
