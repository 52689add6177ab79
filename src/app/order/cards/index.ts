export { AcquiringCardsStateService } from './acquiring-cards-state-service';
