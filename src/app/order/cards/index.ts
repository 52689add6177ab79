export { AcquiringCardsStateService } from './acquiring-cards-state-service';
export { AcquiringCardsStore } from './acquiring-cards-store';
