import { action, assign, defineState, on } from '../define-state';

export interface OrderCommentState {
  comment: string;
  /** The order cannot be placed without a comment. */
  requiredComment: boolean;
}

const defaults: OrderCommentState = { comment: '', requiredComment: false };

export const OrderCommentActions = {
  SetComment: action('[OrderComment] Set Comment', (comment: string) => ({ comment })),
  SetRequiredComment: action('[OrderComment] Set Required Comment', (requiredComment: boolean) => ({
    requiredComment,
  })),
  Reset: action('[OrderComment] Reset'),
};

export const OrderCommentState = defineState('OrderCommentState', defaults, [
  assign(OrderCommentActions.SetComment, OrderCommentActions.SetRequiredComment),
  on(OrderCommentActions.Reset, () => ({ ...defaults })),
]);
