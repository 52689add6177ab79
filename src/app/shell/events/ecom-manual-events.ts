import type { EcomCartState, EcomEventDraft, EcomGoalCode, EcomOrderStatus, EcomVisitor } from './ecom-event';

/** The events that the app itself reports. */
export class EcomManualEvents {
  constructor(private readonly dispatch: (event: EcomEventDraft) => void) {}

  authorize(visitor: EcomVisitor): void {
    this.dispatch({ ecom_event_name: 'user.visitor.auth', visitor });
  }

  /** A screen was opened; modals and pages add their visit name to the address. */
  visit(postfix?: string): void {
    this.dispatch({ ecom_event_name: 'ecom_visit', postfix });
  }

  goal(code: EcomGoalCode, payload: Record<string, unknown> = {}): void {
    this.dispatch({ ecom_event_name: 'goal', payload: { code, payload } });
  }

  cartState(payload: EcomCartState): void {
    this.dispatch({ ecom_event_name: 'cart.state', payload });
  }

  orderStatus(payload: EcomOrderStatus): void {
    this.dispatch({ ecom_event_name: 'order.status', payload });
  }
}
