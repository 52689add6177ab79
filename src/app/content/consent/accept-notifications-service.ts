import { inject, Injectable } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';
import { ApiService, type BuyerInfo } from '../../core/server';

/** A buyer who refuses the brand's messages is asked to allow them, after every start and every login. */
@Injectable({ providedIn: 'root' })
export class AcceptNotificationsService {
  private readonly api = inject(ApiService);
  private readonly modals = inject(ModalCtrlService);
  private isPutOff = false;

  isRefusedReceiveMessages = false;

  initUserAcceptance(buyer?: Partial<BuyerInfo> | null): void {
    this.isRefusedReceiveMessages = !!buyer?.is_refused_receive_messages;
  }

  /** What the server answers counts, not what was asked for. */
  async setIsRefusedReceiveMessages(value: boolean): Promise<void> {
    this.initUserAcceptance(await this.api.buyerUpdate({ is_refused_receive_messages: value }));
  }

  /** The sheet stays until the buyer has answered. Nobody waits for that. */
  openModal(): void {
    if (!this.isRefusedReceiveMessages) return;
    this.isPutOff = false;
    const canDismiss = () => Promise.resolve(this.isPutOff || !this.isRefusedReceiveMessages);
    void this.modals.openFirst('AcceptNotificationsModalComponent', { cssClass: 'auto-height', canDismiss });
  }

  /** Lets the sheet go without a consent, until the next start or login. */
  putOff(): void {
    this.isPutOff = true;
  }
}

export const buyerKnown = (buyer: BuyerInfo) => inject(AcceptNotificationsService).initUserAcceptance(buyer);

export const askToAcceptMessages = () => inject(AcceptNotificationsService).openModal();
