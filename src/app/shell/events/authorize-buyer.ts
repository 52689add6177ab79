import { inject } from '@angular/core';
import type { BuyerInfo } from '../../core/server';
import { WexorService } from './wexor-service';

/** Tells the events service who the guest is. */
export function authorizeBuyer(buyer: BuyerInfo): void {
  inject(WexorService)
    .getEvents()
    .authorize({
      phone: buyer.phone,
      email: buyer.email || null,
      firstName: buyer.name || null,
      lastName: buyer.surname || null,
      secondName: buyer.middle_name || null,
      userId: buyer.id || null,
    });
}
