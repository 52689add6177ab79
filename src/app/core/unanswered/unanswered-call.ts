import { inject } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { GlobalWindow } from '../platform/global-window';
import { SettingsService } from '../storage/settings-service';
import type { SettingsKey } from '../storage/stored-keys';
import { VariablesStateService } from '../texts/variables-state-service';
import { isRefusal } from '../server/is-refusal';
import type { ConnectionWarning } from '../server/records';

/** A call that never left the device has failed within this time. */
const AT_ONCE_MS = 300;
/** Whoever sends another one later than that does not repeat the last. */
const LASTS_MS = 12 * 60 * 60_000;

interface Warning {
  header: string;
  message: string;
  yesText: string;
}

/**
 * When the line breaks or the app is closed before the answer, the server may have done what it was asked. It cannot
 * tell a repeated call from a new one, so the buyer decides whether to send another.
 */
export abstract class UnansweredCall {
  protected readonly alerts = inject(AlertService);
  protected readonly settings = inject(SettingsService);
  protected readonly texts = inject(VariablesStateService);
  private readonly window = inject(GlobalWindow);

  protected constructor(
    private readonly key: SettingsKey,
    private readonly warning: Warning,
  ) {}

  /** Sends the call, and keeps a note of it on the device until it is known whether the server has done it. */
  async send<Reply>(post: () => Promise<Reply>): Promise<Reply> {
    this.note();
    const start = performance.now();
    const wasOffline = this.isOffline;
    try {
      const reply = await post();
      this.settings.remove(this.key);
      return reply;
    } catch (failure) {
      // Whether the call never left the device. No single sign proves that: some devices wrongly say that they are
      // offline, and a line may come back meanwhile.
      const hasStayed =
        wasOffline &&
        this.isOffline &&
        !(failure as Partial<ConnectionWarning>).status &&
        performance.now() - start < AT_ONCE_MS;
      if (isRefusal(failure) || hasStayed) this.settings.remove(this.key);
      // in another tab the buyer may have answered the question, which removes the note
      else this.note();
      throw failure;
    }
  }

  /** Whether the last one still has no answer. */
  get isOpen(): boolean {
    const notedAt = Number.parseInt(this.settings.get(this.key) ?? '');
    return Date.now() - notedAt < LASTS_MS;
  }

  /**
   * When the last call has no answer, the buyer is asked whether to send another. After a "no" the next call asks
   * again, because a "no" may be given without reading.
   */
  async maySendAnother(): Promise<boolean> {
    return !this.isOpen || this.warn();
  }

  /** True when the buyer wants to send another one all the same. */
  async warn(warning = this.warning): Promise<boolean> {
    const noText = this.texts.getVariable('global.cancelLabel');
    const isWanted = await this.alerts.confirm({ ...warning, noText });
    if (isWanted) this.settings.remove(this.key);
    return !!isWanted;
  }

  protected note(addition = ''): void {
    this.settings.set(this.key, `${Date.now()}${addition}`);
  }

  private get isOffline(): boolean {
    return !this.window.navigator.onLine;
  }
}
