import { Injectable } from '@angular/core';
import { UnansweredCall } from '../../core/unanswered';

/** A rating whose answer never came. */
@Injectable({ providedIn: 'root' })
export class UnansweredRating extends UnansweredCall {
  constructor() {
    super('isRatingUnanswered', {
      header: 'Отзыв мог дойти',
      message: 'Связь прервалась, и ответ не пришёл. Проверьте свои отзывы, чтобы не отправить дважды.',
      yesText: 'Отправить ещё раз',
    });
  }
}
