import { DOCUMENT, inject } from '@angular/core';
import { Router } from '@angular/router';
import { filter, firstValueFrom, timer } from 'rxjs';
import { OVER_THE_PAGE } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { OrderUnderWay } from '../../core/network';
import { WidgetService } from '../widgets';

const NEXT_LOOK_MS = 500;
/** The cashier reads the code there, or the guest is about to order. */
const KEPT_FREE = /^\/(offline|shop\/order)\b/;
/** A popup would take the keyboard away: from a form of the page, or from an earlier popup. */
const FOCUSED = 'input:focus, textarea:focus, wexor-widget:focus-within';

/**
 * Popups that nobody has asked for. They wait while the guest has something else in hand: a sheet, such as the code for
 * the till, a question, a form, an order or its payment.
 */
export class UnaskedPopups {
  private readonly page = inject(DOCUMENT);
  private readonly router = inject(Router);
  private readonly modals = inject(ModalCtrlService);
  private readonly order = inject(OrderUnderWay);
  private readonly widgets = inject(WidgetService);

  async show(hash: string, showId: string): Promise<void> {
    await firstValueFrom(timer(0, NEXT_LOOK_MS).pipe(filter(() => this.isGuestFree())));
    // Its settings and pictures may take seconds. Then it waits once more.
    const isWanted = () => {
      const isFree = this.isGuestFree();
      if (!isFree) this.show(hash, showId).catch(console.error);
      return isFree;
    };
    await this.widgets.show(hash, showId, undefined, isWanted);
  }

  private isGuestFree(): boolean {
    const { page, router, modals, order } = this;
    const isBusy =
      modals.getIsOpenStatus() || page.querySelector(`${OVER_THE_PAGE}, ${FOCUSED}`) || order.isOn();
    return !isBusy && !router.currentNavigation() && !KEPT_FREE.test(router.url);
  }
}
