import { inject, Injectable } from '@angular/core';
import type { LoginCodeRequest, LoginMode, LoginRequest } from '../../core/server';
import { AppStateService } from '../../core/store';

/** The digits of a phone number, or an address. What belongs to the other way of logging in is empty. */
export interface Recipient {
  phone: string;
  email: string;
}

/** What every login screen has to know of the way of logging in: what to send, and how long a code is not sent again. */
@Injectable({ providedIn: 'root' })
export class LoginRegistrationUtilsService {
  private readonly appState = inject(AppStateService);

  get mode(): LoginMode {
    return this.appState.loginActiveMode === 'phone' ? 'phone' : 'email';
  }

  /** Seconds until another code may be asked for. */
  get cacheTimeAuthRestriction(): number {
    return secondsBetweenCodes(this.mode);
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

  private addressed({ phone, email }: Recipient): { type: LoginMode; phone?: string; email?: string } {
    return this.mode === 'phone' ? { type: 'phone', phone } : { type: 'email', email };
  }
}

export function secondsBetweenCodes(mode: LoginMode): number {
  return mode === 'phone' ? 60 : 900;
}

/** Whole seconds, a begun one counted. NaN for text that is no moment, and for one ahead of a clock that was set back. */
export function secondsSince(timeMs: string | number | undefined): number {
  const passedMs = Date.now() - Number(timeMs);
  return passedMs < 0 ? NaN : Math.ceil(passedMs / 1000);
}
