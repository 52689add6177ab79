import type { Injector } from '@angular/core';

/** Whether the guest has codes that still work at the till. Never fails. */
export async function hasCodes(injector: Injector): Promise<boolean> {
  try {
    const { OrderCodeService } = await import('../../core/payment-code');
    return (await injector.get(OrderCodeService).getStoredCodes()).length > 0;
  } catch (error) {
    console.warn(error);
    return false;
  }
}
