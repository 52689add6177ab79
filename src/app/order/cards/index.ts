export { AcquiringCardsStateService } from './acquiring-cards-state-service';
export { PaymentCard } from './payment-card';
