import { inject, Injectable, signal } from '@angular/core';
import {
  ApiService,
  type ConfirmationCodeReply,
  type ConfirmationCodeSettings,
  type LoginMode,
} from '../../core/server';
import { StorageService } from '../../core/storage';
import {
  LoginRegistrationUtilsService,
  type Recipient,
  secondsBetweenCodes,
  secondsSince,
} from './login-registration-utils-service';

const CODES_KEY = 'authRestriction';
/** A quicker answer would make the screen flicker. */
const LEAST_MS = 500;

export interface SentCode extends Recipient {
  mode: LoginMode;
  /** When it was sent: milliseconds as text. */
  authTimeMs: string;
  settings: ConfirmationCodeSettings;
}

/**
 * Has confirmation codes sent, and remembers the last one for each way of logging in: a guest who closes the sheet, or the
 * app, can still type it. On a poor line the answer may come after the sheet has closed.
 */
@Injectable({ providedIn: 'root' })
export class LoginStateService {
  private readonly api = inject(ApiService);
  private readonly storage = inject(StorageService);
  private readonly utils = inject(LoginRegistrationUtilsService);
  /** Only the newest one counts, and none after a login. */
  private readonly request = signal<Promise<SentCode | null> | null>(null);

  /** The server has yet to answer whether it has sent a code. */
  get isAsking(): boolean {
    return !!this.request();
  }

  /** These two fail when no code was sent, and answer null when their request does not count any more. */
  fetchLoginConfirmationCode(recipient: Recipient, captchaToken: string): Promise<SentCode | null> {
    const payload = this.utils.getPayloadSendLoginConfirmationCode(recipient, captchaToken);
    return this.follow(this.api.sendLoginConfirmationCode(payload), recipient);
  }

  fetchPhoneConfirmationCode(phone: string, captchaToken: string): Promise<SentCode | null> {
    return this.follow(this.api.sendPhoneConfirmationCode({ phone, captchaToken }), { phone, email: '' });
  }

  /** The newest code that the guest may have at hand, also one that is still on its way. */
  async findNewest(): Promise<SentCode | null> {
    const request = this.request();
    if (request) return request;
    const codes = [await this.find('phone'), await this.find('email')];
    return codes.sort((a, b) => Number(b?.authTimeMs ?? 0) - Number(a?.authTimeMs ?? 0))[0];
  }

  async find(mode: LoginMode): Promise<SentCode | null> {
    const code = (await this.read())[mode];
    return code && secondsSince(code.authTimeMs) <= secondsBetweenCodes(mode) ? code : null;
  }

  /** To be called after a login. */
  async forget(): Promise<void> {
    this.request.set(null);
    await this.storage.remove(CODES_KEY);
  }

  private follow(reply: Promise<ConfirmationCodeReply>, recipient: Recipient): Promise<SentCode | null> {
    const { mode } = this.utils;
    const isNewest = () => this.request() === request;
    const remember = async (): Promise<SentCode | null> => {
      const [{ data: settings }] = await Promise.all([
        reply,
        new Promise((end) => setTimeout(end, LEAST_MS)),
      ]);
      if (!settings?.codeId) throw new Error('The reply names no code');
      const code = { ...recipient, mode, settings, authTimeMs: String(Date.now()) };
      const codes = await this.read();
      if (!isNewest()) return null;
      await this.storage.set(CODES_KEY, { ...codes, [mode]: code });
      return code;
    };
    const request = remember().finally(() => {
      if (isNewest()) this.request.set(null);
    });
    this.request.set(request);
    return request;
  }

  private async read(): Promise<Partial<Record<LoginMode, SentCode>>> {
    const { value } = await this.storage.get(CODES_KEY);
    return typeof value === 'string' ? JSON.parse(value) : {};
  }
}
