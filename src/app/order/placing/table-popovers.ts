import { InjectionToken } from '@angular/core';

/** What a guest is asked and told who orders at a table of the restaurant. */
export interface TablePopovers {
  /** Whether the guest may go on to the cart: one brand takes no orders to a table in its last hour. */
  isAllowToPay(): Promise<boolean>;
  /** Whether the cart may go to the kitchen. */
  submitCart(): Promise<boolean>;
  acceptedOrder(): Promise<void>;
}

/** The area that draws them provides them. Until then nobody can confirm, and nothing is ordered at a table. */
export const TABLE_POPOVERS = new InjectionToken<TablePopovers>('popovers at a table', {
  providedIn: 'root',
  factory: () => ({
    isAllowToPay: () => Promise.resolve(true),
    submitCart: () => Promise.resolve(false),
    acceptedOrder: () => Promise.resolve(),
  }),
});
