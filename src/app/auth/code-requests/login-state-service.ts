import { type DestroyRef, inject, Injectable } from '@angular/core';
import { ApiService, type ConfirmationCodeReply, type ConfirmationCodeSettings } from '../../core/server';
import { BaseStateService, Latest } from '../../core/start';
import { StorageService } from '../../core/storage';
import { AppStateService } from '../../core/store';
import {
  LoginRegistrationUtilsService,
  type Recipient,
  type SentCode,
} from './login-registration-utils-service';

const SETTINGS_KEY = 'confirmationCodeSettings';

/**
 * Asks the server to send confirmation codes, for one sheet. The newest code is remembered on the device: a guest who
 * closes the sheet, or the app, can still type it.
 */
@Injectable()
export class LoginStateService extends BaseStateService<{ loading: boolean }> {
  private readonly api = inject(ApiService);
  private readonly appState = inject(AppStateService);
  private readonly storage = inject(StorageService);
  private readonly utils = inject(LoginRegistrationUtilsService);
  private readonly latest = new Latest();

  constructor() {
    super({ loading: false });
  }

  /**
   * Both answer with the code that was sent, or with null when there is none: then the guest has been told. They stay
   * pending when the sheet goes first.
   */
  fetchLoginConfirmationCode(
    recipient: Recipient,
    captchaToken: string,
    destroyRef: DestroyRef,
  ): Promise<SentCode | null> {
    const payload = this.utils.getPayloadSendLoginConfirmationCode(recipient, captchaToken);
    return this.fetch(() => this.api.sendLoginConfirmationCode(payload), recipient, destroyRef);
  }

  async fetchPhoneConfirmationCode(
    phone: string,
    captchaToken: string,
    destroyRef: DestroyRef,
  ): Promise<SentCode | null> {
    const send = async () => {
      const reply = await this.api.sendPhoneConfirmationCode({ phone, captchaToken });
      await this.appState.setLoginActiveMode('phone');
      return reply;
    };
    return this.fetch(send, { phone, email: '' }, destroyRef);
  }

  /** The code that the guest may still have at hand, ready to be typed. */
  async restoreSentCode(): Promise<SentCode | null> {
    const { value } = await this.storage.get(SETTINGS_KEY);
    const sentCode = typeof value === 'string' ? await this.utils.getSentCode() : null;
    if (sentCode) this.appState.setConfirmationCodeSettings(JSON.parse(String(value)));
    return sentCode;
  }

  private async fetch(
    send: () => Promise<ConfirmationCodeReply>,
    recipient: Recipient,
    destroyRef: DestroyRef,
  ): Promise<SentCode | null> {
    const isLatest = this.latest.begin();
    let settings: ConfirmationCodeSettings | undefined;
    try {
      const next = ({ data }: ConfirmationCodeReply) => {
        if (!data?.codeId) throw new Error('The reply names no code');
        settings = data;
      };
      await this.runObservable({ source$: send, next, destroyRef, timeCacheSeconds: 0 });
    } catch (error) {
      await this.showError(error);
    }
    if (!settings || !isLatest()) return null;
    this.appState.setConfirmationCodeSettings(settings);
    await this.storage.set(SETTINGS_KEY, settings);
    return this.utils.startAuthRestrictionTimer(recipient);
  }
}
