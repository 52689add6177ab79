import { Injectable } from '@angular/core';
import { OrderCommentActions, OrderCommentState, StateFacade } from '../../core/store';

/** What the guest wants to tell the restaurant. */
@Injectable({ providedIn: 'root' })
export class OrderCommentStateService extends StateFacade<OrderCommentState> {
  readonly comment$ = this.get$('comment');
  readonly requiredComment$ = this.get$('requiredComment');

  constructor() {
    super(OrderCommentState);
  }

  get comment(): string {
    return this.get('comment');
  }

  get requiredComment(): boolean {
    return this.get('requiredComment');
  }

  /** The order needs a comment, and has none. */
  get isMissing(): boolean {
    return this.requiredComment && !this.comment.trim();
  }

  setComment(comment: string): void {
    void this.dispatch(new OrderCommentActions.SetComment(comment));
  }

  setRequiredComment(isRequired: boolean): void {
    void this.dispatch(new OrderCommentActions.SetRequiredComment(isRequired));
  }

  reset(): void {
    void this.dispatch(new OrderCommentActions.Reset());
  }
}
