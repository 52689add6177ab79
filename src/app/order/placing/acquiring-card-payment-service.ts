import { inject, Injectable, signal } from '@angular/core';
import { ApiService } from '../../core/server';
import { LastOrderStore } from './last-order-store';

const POLL_PERIOD_MS = 2500;
const GONE_THROUGH: readonly number[] = [2, 3];

/** Watches a payment while the provider's page is open. */
@Injectable({ providedIn: 'root' })
export class AcquiringCardPaymentService {
  private readonly api = inject(ApiService);
  private readonly lastOrder = inject(LastOrderStore);
  /** The last payment that has gone through. */
  private readonly paid = signal('');
  private isPageMissingFor?: string;
  private sentFor?: string;
  private watched?: { paymentId: string; timer: ReturnType<typeof setInterval> };

  hasGoneThrough(paymentId: string): boolean {
    return !!paymentId && this.paid() === paymentId;
  }

  /** On a poor line the provider's page of a payment may not come. */
  notePage(paymentId: string, hasCome: boolean): void {
    this.isPageMissingFor = hasCome ? undefined : paymentId;
  }

  /** Then nobody can have paid on it. */
  isPageMissing(paymentId: string): boolean {
    return this.isPageMissingFor === paymentId;
  }

  /** The guest has sent the provider's page of this payment on, mostly with the data of a card. */
  noteSent(paymentId: string): void {
    this.sentFor = paymentId;
  }

  /** Then the money may be on its way, although the page was closed before it has said so. */
  wasSent(paymentId: string): boolean {
    return this.sentFor === paymentId;
  }

  /** Does nothing while a payment is being watched. A request that fails is asked again at the next tick. */
  createSuccessPaymentSubscription(paymentId: string): void {
    this.watched ??= {
      paymentId,
      timer: setInterval(() => void this.check(paymentId).catch(console.warn), POLL_PERIOD_MS),
    };
  }

  stopWatchAndUnsubscribe(): void {
    clearInterval(this.watched?.timer);
    this.watched = undefined;
  }

  private async check(paymentId: string): Promise<void> {
    const { status } = await this.api.acquiringStatus({ payment_id: paymentId });
    if (!GONE_THROUGH.includes(Number(status))) return;
    this.paid.set(paymentId);
    const last = this.lastOrder.read();
    if (last?.order.payment_id === paymentId) this.lastOrder.note(last, { money: 'paid' });
    if (this.watched?.paymentId === paymentId) this.stopWatchAndUnsubscribe();
  }
}
