export { OrderEventTypeConverter } from './order-event-type-converter';
export { TABLE_POPOVERS, type TablePopovers } from './table-popovers';
export { AcquiringCardPaymentService } from './acquiring-card-payment-service';
