import { type DestroyRef, inject, Injectable } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { readServerDate } from '../dates/iso-date';
import { ApiService } from '../server/api-service';
import type { OrderCodeTemplate } from '../server/records';
import { StorageService } from '../storage/storage-service';
import { AppSettingsStateService } from '../store/app/app-settings-state-service';

export const loadCodePictures = () => import('./code-pictures');

/** A code for the till: a text that has to be shown exactly as it is, or the markup of a picture. */
export interface DrawnCode {
  kind: 'number' | 'text' | 'picture';
  content: string;
  /** The server tells it for the codes of a list only. */
  expired_at?: string;
}

type Code = Pick<OrderCodeTemplate, 'type' | 'order_code'> & Partial<Pick<OrderCodeTemplate, 'expired_at'>>;

const TEXT = 1;
const BARCODE = 2;
const QR_CODE = 3;
const STORED_CODES = 'codeTemplateHtml';
const PATIENCE_MS = 4000;
/** A code serves for so long, if it has not expired before. After that it may have been used. */
export const FRESH_MS = 300_000;

/** The codes that the guest shows at the till, as a buyer or to pay with a saved card. */
@Injectable({ providedIn: 'root' })
export class OrderCodeService {
  private readonly api = inject(ApiService);
  private readonly alerts = inject(AlertService);
  private readonly settings = inject(AppSettingsStateService);
  private readonly storage = inject(StorageService);
  /** When the common codes were last asked for in this run of the app; 0 if they did not come. */
  private askedAt = 0;

  /**
   * Asks for fresh codes: with a card's id for those that pay with the card, else for the common ones. When the server
   * is slow or out of reach, the stored common codes serve, until `onLate` hands over those that came after all: the
   * till may take only the last ones. Without any, the guest is told of the failure while the asking screen is there.
   */
  async getCodeHtml(
    type: number,
    cardId?: string,
    screen?: DestroyRef,
    onLate?: (codes: DrawnCode[]) => void,
  ): Promise<DrawnCode[]> {
    let codes: Code[];
    try {
      const drawLate = async (late: Code[]) => late.length && onLate?.(await this.draw(late));
      codes = await (cardId ? this.requestCodes(type, cardId) : this.commonCodesInTime(type, drawLate));
      if (!codes.length) throw new Error('No code came');
    } catch (error) {
      console.error(error);
      codes = !cardId && isOutOfReach(error) ? await this.getStoredCodes() : [];
      if (!codes.length && !screen?.destroyed) void this.alerts.error(error);
    }
    return this.draw(codes);
  }

  draw(codes: Code[]): Promise<DrawnCode[]> {
    return Promise.all(
      codes.map(async ({ type, order_code, expired_at }) => ({
        ...(await this.getCodeHtmlByType(type, order_code)),
        expired_at,
      })),
    );
  }

  /** 1 is plain text, 2 an EAN-13 barcode, 3 a QR code; other types are empty. A brand may not have set any. */
  async getCodeHtmlByType(type: number, code: string): Promise<DrawnCode> {
    if (type !== BARCODE && type !== QR_CODE) return asText((type || TEXT) === TEXT ? code : '');
    try {
      const { barcode, qrCode } = await loadCodePictures();
      const content = type === BARCODE ? barcode(code) : qrCode(code);
      return content === code ? asText(code) : { kind: 'picture', content };
    } catch (error) {
      console.error(error);
      return asText(code); // the cashier can still type it
    }
  }

  /** The common codes of the last reply that still work at the till. */
  async getStoredCodes(): Promise<OrderCodeTemplate[]> {
    const { value } = await this.storage.get(STORED_CODES);
    try {
      const codes: unknown = JSON.parse(String(value));
      if (!Array.isArray(codes)) return [];
      return withCode(codes as OrderCodeTemplate[]).filter(stillWorks);
    } catch {
      return [];
    }
  }

  /**
   * Refreshes the codes that the offline page shows, unless they have just come or are on their way: a second code would
   * end the one in the guest's hand. Nobody has asked for them, so nobody hears of a failure.
   */
  async getNewOfflineOrderCode(): Promise<void> {
    if (Date.now() - this.askedAt < FRESH_MS) return;
    await this.requestCommonCodes(this.settings.common_code_type).catch(console.error);
  }

  /** The guest stands at the till, and a silent line would keep them waiting for half a minute. */
  private commonCodesInTime(type: number, onLate: (codes: Code[]) => unknown): Promise<Code[]> {
    const fresh = this.requestCommonCodes(type);
    const stored = new Promise((resolve) => setTimeout(resolve, PATIENCE_MS)).then(async () => {
      const codes = await this.getStoredCodes();
      return codes.length ? codes : fresh;
    });
    const shown = Promise.race([fresh, stored]);
    Promise.all([shown, fresh])
      .then(([first, last]) => first !== last && onLate(last))
      .catch(console.warn);
    return shown;
  }

  private requestCommonCodes(type: number): Promise<Code[]> {
    this.askedAt = Date.now();
    return this.requestCodes(type).catch((error: unknown) => {
      this.askedAt = 0;
      throw error;
    });
  }

  private async requestCodes(type: number, cardId?: string): Promise<Code[]> {
    const request = cardId ? { card_payment: true, card_id: cardId } : { card_payment: false };
    const { list, order_code = '' } = await this.api.generateCode(request, true);
    if (!list) return withCode([{ type, order_code }]);
    const sent = withCode(list);
    const codes = sent.some(stillWorks) ? sent : sent.map(fromNow);
    if (!cardId) await this.storage.set(STORED_CODES, codes);
    return codes;
  }
}

export function stillWorks({ expired_at }: Pick<DrawnCode, 'expired_at'>): boolean {
  return Number(readServerDate(expired_at)) > Date.now();
}

/** Codes that have just come work, though a clock that is fast, or east of the server's, calls all of them expired. */
function fromNow<Entry extends Code>(code: Entry): Entry {
  return code.expired_at ? { ...code, expired_at: new Date(Date.now() + FRESH_MS).toISOString() } : code;
}

/** The server may send a code of digits as a number, and null for none. */
function withCode<Entry extends Code>(list: Entry[]): Entry[] {
  return list
    .map((entry) => ({ ...entry, order_code: String(entry.order_code ?? '') }))
    .filter((entry) => entry.order_code);
}

function asText(content: string): DrawnCode {
  const isNumber = content.trim() !== '' && !Number.isNaN(Number(content));
  return { kind: isNumber ? 'number' : 'text', content };
}

/** Whether the server did not answer. Such a failure has the address, which a refusal has not. */
function isOutOfReach(failure: unknown): boolean {
  return typeof failure === 'object' && failure !== null && 'url' in failure;
}
