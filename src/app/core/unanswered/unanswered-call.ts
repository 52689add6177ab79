import { inject } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { GlobalWindow } from '../platform/global-window';
import { SettingsService } from '../storage/settings-service';
import type { SettingsKey } from '../storage/stored-keys';
import { VariablesStateService } from '../texts/variables-state-service';
import { isRefusal } from '../server/is-refusal';
import type { ConnectionWarning } from '../server/records';

/** A call that can't leave the device fails sooner than that. */
const AT_ONCE_MS = 300;

interface Warning {
  header: string;
  message: string;
  yesText: string;
}

/**
 * A call whose answer never came, because the line broke or the app was closed, may have done its work all the same. The
 * server cannot tell a repeated one from a new one, so the buyer decides.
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

  /** Notes the call on the device until it is known whether the server has done it. */
  async send<Reply>(post: () => Promise<Reply>): Promise<Reply> {
    this.settings.set(this.key, true);
    const start = performance.now();
    const wasOffline = this.isOffline;
    try {
      const reply = await post();
      this.settings.remove(this.key);
      return reply;
    } catch (failure) {
      // One sign alone proves nothing: some devices call themselves offline wrongly, and a line may come back meanwhile.
      const hasStayed =
        wasOffline &&
        this.isOffline &&
        !(failure as Partial<ConnectionWarning>).status &&
        performance.now() - start < AT_ONCE_MS;
      if (isRefusal(failure) || hasStayed) this.settings.remove(this.key);
      else this.settings.set(this.key, true); // another tab may have removed the note at the buyer's word
      throw failure;
    }
  }

  /** Whether the last one still has no answer. */
  get isOpen(): boolean {
    return !!this.settings.get(this.key);
  }

  /** Asks after a call without an answer, until the buyer wants another one: "no" may be said without a look. */
  async maySendAnother(): Promise<boolean> {
    return !this.isOpen || this.warn();
  }

  /** True when the buyer wants it done all the same. */
  async warn(warning = this.warning): Promise<boolean> {
    const noText = this.texts.getVariable('global.cancelLabel');
    const isWanted = await this.alerts.confirm({ ...warning, noText });
    if (isWanted) this.settings.remove(this.key);
    return !!isWanted;
  }

  private get isOffline(): boolean {
    return !this.window.navigator.onLine;
  }
}
