import { inject, Injectable } from '@angular/core';
import type { LoginCodeRequest, LoginMode, LoginRequest } from '../../core/server';
import { StorageService } from '../../core/storage';
import { AppStateService } from '../../core/store';

const RESTRICTION_KEY = 'authRestriction';

/** What the guest has typed: the digits of a phone number, and an address. The way of logging in tells which counts. */
export interface Recipient {
  phone: string;
  email: string;
}

/** To whom a code was sent last, and when it was sent to a phone and to an address: milliseconds as text. */
interface AuthRestriction extends Recipient {
  authTimeMsPhone?: string;
  authTimeMsEmail?: string;
}

/** A code that was sent a short while ago and can still be typed. */
export interface SentCode extends Recipient {
  authTimeMs: string;
}

/** What every login screen has to know of the way of logging in: what to send, and how long a code is not sent again. */
@Injectable({ providedIn: 'root' })
export class LoginRegistrationUtilsService {
  private readonly appState = inject(AppStateService);
  private readonly storage = inject(StorageService);

  /** Seconds until another code may be asked for. */
  get cacheTimeAuthRestriction(): number {
    return this.mode === 'phone' ? 60 : 900;
  }

  get authRestrictionTimerByActiveMode(): 'authTimeMsPhone' | 'authTimeMsEmail' {
    return this.mode === 'phone' ? 'authTimeMsPhone' : 'authTimeMsEmail';
  }

  /** Remembers that a code was sent now. */
  async startAuthRestrictionTimer({ phone, email }: Recipient): Promise<SentCode> {
    const authTimeMs = String(Date.now());
    const timer = this.authRestrictionTimerByActiveMode;
    const known = await this.readRestriction();
    await this.storage.set(RESTRICTION_KEY, { ...known, phone, email, [timer]: authTimeMs });
    return { phone, email, authTimeMs };
  }

  /** The code that the guest may still have at hand, also after the sheet or the app was closed. */
  async getSentCode(): Promise<SentCode | null> {
    const known = await this.readRestriction();
    const authTimeMs = known?.[this.authRestrictionTimerByActiveMode];
    if (!authTimeMs || !(secondsSince(authTimeMs) <= this.cacheTimeAuthRestriction)) return null;
    // all else that is remembered belongs to the newest code: an older one, sent the other way, can't be typed any more
    const { authTimeMsPhone = 0, authTimeMsEmail = 0 } = known;
    if (Number(authTimeMs) < Math.max(Number(authTimeMsPhone), Number(authTimeMsEmail))) return null;
    return { phone: known.phone, email: known.email, authTimeMs };
  }

  async forgetSentCode(): Promise<void> {
    await this.storage.remove(RESTRICTION_KEY);
  }

  getPayloadSendLoginConfirmationCode(recipient: Recipient, captchaToken: string): LoginCodeRequest {
    return { captchaToken, ...this.addressed(recipient) };
  }

  getPayloadRegistration({
    codeId,
    code,
    ...recipient
  }: { codeId: string; code: string } & Recipient): LoginRequest {
    return { codeId, code, ...this.addressed(recipient) };
  }

  private get mode(): LoginMode {
    return this.appState.loginActiveMode === 'phone' ? 'phone' : 'email';
  }

  private addressed({ phone, email }: Recipient): { type: LoginMode; phone?: string; email?: string } {
    return this.mode === 'phone' ? { type: 'phone', phone } : { type: 'email', email };
  }

  private async readRestriction(): Promise<AuthRestriction | null> {
    const { value } = await this.storage.get(RESTRICTION_KEY);
    return typeof value === 'string' ? JSON.parse(value) : null;
  }
}

/** Whole seconds, a begun one counted. NaN for text that is no moment, and for one ahead of a clock that was set back. */
export function secondsSince(timeMs: string | number | undefined): number {
  const passedMs = Date.now() - Number(timeMs);
  return passedMs < 0 ? NaN : Math.ceil(passedMs / 1000);
}
