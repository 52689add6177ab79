import { Injectable } from '@angular/core';

/** The code that the guest shows at the till, to be known or to pay with a saved card. */
@Injectable({ providedIn: 'root' })
export class OrderCodeService {
  /** Fresh codes as markup: those that pay with the given card, or else the common ones. */
  async getCodeHtml(_type: number, _cardId?: string): Promise<string[]> {
    throw new Error('not written yet');
  }

  /** Draws one code as markup. The drawing code is fetched when it is first needed. */
  async getCodeHtmlByType(_type: number, _code: string): Promise<string> {
    throw new Error('not written yet');
  }

  /** Refreshes the codes that the offline page shows. */
  async getNewOfflineOrderCode(): Promise<void> {
    throw new Error('not written yet');
  }
}
