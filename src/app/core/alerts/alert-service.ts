import { inject, Injectable } from '@angular/core';
import type { AlertButton, AlertOptions } from '@ionic/angular';
import { AlertController } from '../kit';
import { AppLoadingStateService } from '../store/app/app-loading-state-service';
import { plainText } from '../texts/plain-text';
import { VariablesStateService } from '../texts/variables-state-service';

interface Answer<T> extends Omit<AlertButton, 'handler'> {
  value: T;
}

export interface Confirmation {
  header?: string;
  message?: string;
  noText?: string;
  /** Without a text there is no "yes" button. */
  yesText?: string;
}

export interface Question<T> {
  header?: string;
  buttons: (Omit<AlertButton, 'handler'> & { handlerValue: T })[];
}

export interface Choice {
  header?: string;
  message?: string;
  firstText: string;
  secondText: string;
  firstFunction?: () => void;
  secondFunction?: () => void;
  cancelFunction?: () => void;
  firstStyle?: string;
  secondStyle?: string;
  thirdStyle?: string;
}

interface ShownAlert {
  alert: HTMLIonAlertElement;
  /** Ends when the guest has answered. Missing when a screen has kept the alert away. */
  leaves?: Promise<unknown>;
  /** Ends when the alert has closed, and tells whether the guest could read it. */
  gone: Promise<boolean>;
}

/**
 * Alerts that the guest can close only with a button. Every promise settles, also when the phone's back button or the
 * offline page takes the alert away. A question is then answered with `undefined`, which is not a "no": where a "no"
 * does something, compare with `false`.
 */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly kit = inject(AlertController);
  private readonly texts = inject(VariablesStateService);
  private readonly loadingState = inject(AppLoadingStateService);
  /** Questions that are asked but not on the screen yet. Until they are, a second tap can ask the same again. */
  private readonly coming = new Set<string>();
  private readonly openErrors = new Map<string | undefined, Promise<boolean>>();
  /**
   * Set while a screen is open that nothing may cover. It ends with false, because the guest has not read the alerts
   * that had to wait.
   */
  private keptAway?: Promise<false>;
  /** One for each alert, from when it is asked for until the guest presses its button. */
  private readonly unanswered = new Set<Promise<void>>();

  confirm({ header, message, noText, yesText }: Confirmation): Promise<boolean | undefined> {
    const yes = yesText ?? this.texts.getVariable('global.yesLabel');
    return this.ask(withMessage(header, message), [
      {
        text: noText ?? this.texts.getVariable('global.noLabel'),
        role: 'cancel',
        cssClass: 'secondary',
        value: false,
      },
      ...(yes ? [{ text: yes, value: true }] : []),
    ]);
  }

  /** Answers with the `handlerValue` of the pressed button. */
  askUser<T>({ header, buttons }: Question<T>): Promise<T | undefined> {
    return this.ask(
      { header, cssClass: 'custom-alert' },
      buttons.map(({ handlerValue, ...button }) => ({ ...button, value: handlerValue })),
    );
  }

  /**
   * Two answers and a cancel button. Runs the function of the pressed button, and is true for the second answer only.
   */
  async choose(choice: Choice): Promise<boolean | undefined> {
    const chosen = await this.ask<{ answer: boolean; run?: () => void }>(
      { ...withMessage(choice.header, choice.message), cssClass: 'custom-alert' },
      [
        {
          text: choice.firstText,
          cssClass: choice.firstStyle,
          value: { answer: false, run: choice.firstFunction },
        },
        {
          text: choice.secondText,
          cssClass: choice.secondStyle,
          value: { answer: true, run: choice.secondFunction },
        },
        {
          text: this.texts.getVariable('global.cancelLabelVar1'),
          role: 'cancel',
          cssClass: choice.thirdStyle,
          value: { answer: false, run: choice.cancelFunction },
        },
      ],
    );
    chosen?.run?.();
    return chosen?.answer;
  }

  /**
   * The alert closes by itself when `visit` ends. False when a screen that nothing may cover has kept the alert away or
   * removed it: the guest may not have read it then.
   */
  async alert(header?: string, message?: string, visit?: AbortSignal): Promise<boolean> {
    const { alert, gone } = await this.show({ header, message, buttons: ['OK'] });
    const close = () => void alert.dismiss();
    if (visit?.aborted) close();
    else visit?.addEventListener('abort', close);
    return gone;
  }

  /** Shows the text of a server reply, or the given text. Calls that fail together with the same words share one alert. */
  error(error?: unknown): Promise<boolean> {
    const { visit } = (error ?? {}) as { visit?: AbortSignal };
    if (visit?.aborted) return Promise.resolve(true);
    const text = this.textOf(error);
    const closed =
      this.openErrors.get(text) ??
      this.alert(this.texts.getVariable('global.errorLabel'), text, visit).finally(() =>
        this.openErrors.delete(text),
      );
    this.openErrors.set(text, closed);
    return closed;
  }

  /**
   * Ends when no alert waits for an answer, and no question at the table. A sheet that slides over one would take the
   * taps that are meant for it.
   */
  async answered(): Promise<void> {
    await document.querySelector('ion-popover')?.onDidDismiss();
    while (this.unanswered.size) await Promise.all(this.unanswered);
  }

  /** Answers with the alert that was on top, if one was open. */
  async removeAllAlerts(): Promise<HTMLIonAlertElement | undefined> {
    const first = await this.kit.getTop();
    for (let top = first; top; top = await this.kit.getTop()) {
      top.animated = false;
      if (!(await top.dismiss())) top.remove(); // it was leaving already
    }
    return first;
  }

  /**
   * For a screen that nothing may cover: removes the open alerts, and shows none until the returned function is called.
   * Whoever asks for an alert meanwhile waits until then: code that tries again after each alert would otherwise never
   * stop.
   */
  keepAway(): () => void {
    let end!: () => void;
    this.keptAway = new Promise((resolve) => (end = () => resolve(false)));
    void this.removeAllAlerts();
    return () => {
      this.keptAway = undefined;
      end();
    };
  }

  private textOf(error: unknown): string | undefined {
    if (error === undefined || error === null) return undefined;
    if (typeof error !== 'object') return String(error);
    // the message of a script error is not for the guest
    const { error_description } = error as { error_description?: string };
    return error_description ?? this.texts.getVariable('global.baseErrorText');
  }

  private ask<T>(options: AlertOptions, answers: Answer<T>[]): Promise<T | undefined> {
    return new Promise((resolve, reject) => {
      const question = JSON.stringify(options);
      // a double tap asks once, and only the first tap gets the answer
      if (this.coming.has(question)) return resolve(undefined);
      this.coming.add(question);
      const buttons = answers.map(({ value, ...button }) => ({ ...button, handler: () => resolve(value) }));
      this.show({ ...options, buttons })
        .finally(() => this.coming.delete(question))
        .then(({ gone }) => gone)
        .then(() => resolve(undefined), reject);
    });
  }

  private show(options: AlertOptions): Promise<ShownAlert> {
    const shown = this.present(options);
    const answered: Promise<void> = shown
      .then(({ leaves }) => leaves)
      .catch(() => undefined) // its code has not come
      .then(() => void this.unanswered.delete(answered));
    this.unanswered.add(answered);
    return shown;
  }

  /** Answers when the alert is on the screen. */
  private async present(options: AlertOptions): Promise<ShownAlert> {
    const alert = await this.kit.create({
      ...options,
      header: plainText(options.header),
      subHeader: plainText(options.subHeader),
      message: plainText(options.message as string | undefined),
      backdropDismiss: false,
    });
    if (this.keptAway) {
      alert.remove();
      return { alert, gone: this.keptAway };
    }
    this.loadingState.setSplashScreenState(false); // on a phone it would cover the alert
    // The kit names an alert by its headings only.
    if (!options.header && !options.subHeader)
      alert.querySelector('[role=alertdialog]')?.setAttribute('aria-label', alert.message as string);
    // begun before `present`: the alert may be closed while it is still sliding in
    const leaves = alert.onWillDismiss();
    const gone = alert.onDidDismiss().then(() => !this.keptAway);
    await alert.present();
    if (!this.keptAway) return { alert, leaves, gone };
    const allowed = this.keptAway;
    await this.removeAllAlerts(); // this one was still sliding in when the others were removed
    return { alert, gone: allowed };
  }
}

/** A header without a message under it is written smaller. */
function withMessage(header?: string, message?: string): AlertOptions {
  return message ? { header, message } : { subHeader: header };
}
