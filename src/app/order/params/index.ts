export { CartStateService } from './cart-state-service';
export { CartStore } from './cart-store';
export { OrderCartStateService } from './order-cart-state-service';
export { OrderCommentStateService } from './order-comment-state-service';
export { OrderDateTimeStateService } from './order-date-time-state-service';
export { OrderParamsPaymentsStateService } from './order-params-payments-state-service';
export { NO_CUTLERY, OrderParamsUserInfoStateService } from './order-params-user-info-state-service';
export { PaymentTypeCode } from './payment-type-code';
