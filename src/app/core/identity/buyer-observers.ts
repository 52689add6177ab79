import type { Injector } from '@angular/core';
import type { BuyerInfo } from '../server/records';

/** Whoever follows the buyer: told after each login, and at each start with a buyer logged in. */
export type BuyerObserver = (injector: Injector, buyer: BuyerInfo) => Promise<void>;

export const BUYER_OBSERVERS: BuyerObserver[] = [
  async function tellEventsService(injector, buyer) {
    const { WexorService } = await import('../../shell/events');
    injector
      .get(WexorService)
      .getEvents()
      ?.authorize({
        phone: buyer.phone,
        email: buyer.email || null,
        firstName: buyer.name || null,
        lastName: buyer.surname || null,
        secondName: buyer.middle_name || null,
        userId: buyer.id || null,
      });
  },
];
