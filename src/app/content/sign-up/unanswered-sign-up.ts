import { Injectable } from '@angular/core';
import { UnansweredCall } from '../../core/unanswered';

/** A booking whose answer never came. */
@Injectable({ providedIn: 'root' })
export class UnansweredSignUp extends UnansweredCall {
  constructor() {
    super('isSignUpUnanswered', {
      header: 'Заявка могла дойти',
      message: 'Связь прервалась, и ответ не пришёл. Если заявка принята, вам позвонит менеджер.',
      yesText: 'Отправить ещё раз',
    });
  }
}
