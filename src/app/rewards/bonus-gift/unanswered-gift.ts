/*
 * Gives the base class a key of its own and the warning against giving twice; one instance serves
 * the whole app.
 */
import { Injectable } from '@angular/core';
import { UnansweredCall } from '../../core/unanswered';

/** A gift of bonuses whose answer never came. */
@Injectable({ providedIn: 'root' })
export class UnansweredGift extends UnansweredCall {
  constructor() {
    super('isGiftUnanswered', {
      header: 'Подарок мог дойти',
      message: 'Связь прервалась, и ответ не пришёл. Проверьте баланс, чтобы не подарить дважды.',
      yesText: 'Подарить ещё раз',
    });
  }
}
