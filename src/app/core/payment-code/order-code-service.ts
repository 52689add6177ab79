import { inject, Injectable } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { ApiService } from '../server/api-service';
import type { OrderCodeTemplate } from '../server/records';
import { StorageService } from '../storage/storage-service';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';

type Code = Pick<OrderCodeTemplate, 'type' | 'order_code'>;

const BARCODE = 2;
const QR_CODE = 3;
const loadPictures = () => import('./code-pictures');

/** The code that the guest shows at the till, to be known or to pay with a saved card. */
@Injectable({ providedIn: 'root' })
export class OrderCodeService {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly storage = inject(StorageService);

  /** Fresh codes as markup: those that pay with the given card, or else the common ones. None when they did not come. */
  async getCodeHtml(type: number, cardId?: string): Promise<string[]> {
    const codes = await this.requestCodes(type, cardId);
    return Promise.all(codes.map((code) => this.getCodeHtmlByType(code.type, code.order_code)));
  }

  /** One code as markup: 1 is plain text, 2 an EAN-13 barcode, 3 a QR code; other types are empty. */
  async getCodeHtmlByType(type: number, code: string): Promise<string> {
    if (type !== BARCODE && type !== QR_CODE) return type === 1 ? code : '';
    try {
      const { barcode, qrCode } = await loadPictures();
      return type === BARCODE ? barcode(code) : qrCode(code);
    } catch (error) {
      console.error(error);
      return code; // the cashier can still type it
    }
  }

  /** Refreshes the codes that the offline page shows. `isSilent` keeps a failure from the guest. */
  async getNewOfflineOrderCode({ isSilent = false } = {}): Promise<void> {
    await this.requestCodes(this.settings.common_code_type, undefined, isSilent);
    // what draws them must be here before the connection goes
    loadPictures().catch((error: unknown) => console.error(error));
  }

  private async requestCodes(type: number, cardId?: string, isSilent = false): Promise<Code[]> {
    try {
      const request = cardId ? { card_payment: true, card_id: cardId } : { card_payment: false };
      const { list, order_code } = await this.api.generateCode(request, true);
      if (!list) return order_code ? [{ type, order_code }] : [];
      if (!cardId) await this.storage.set('codeTemplateHtml', list);
      return list;
    } catch (error) {
      console.error(error);
      if (!isSilent) void this.alerts.error(error); // whoever waits for the codes goes on
      return [];
    }
  }
}
