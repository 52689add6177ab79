import { Injectable } from '@angular/core';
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

/** Client of the marketing events service. */
@Injectable({ providedIn: 'root' })
export class WexorService {
  private static instance?: WexorService;
  private readonly events = new EcomManualEvents(() => undefined);

  constructor() {
    WexorService.instance ??= this;
  }

  /** The first instance, for code without an injector. */
  static getWexorInstance(): WexorService | undefined {
    return WexorService.instance;
  }

  getEvents(): EcomManualEvents {
    return this.events;
  }

  /** For events that have no method of their own, such as "client_event". */
  dispatchEvent(name: string, data: Record<string, unknown>): void {
    void name;
    void data;
  }
}
