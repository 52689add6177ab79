export { AcquiringCardPaymentService } from './acquiring-card-payment-service';
