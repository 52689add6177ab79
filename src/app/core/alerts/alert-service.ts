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

/**
 * Alerts that only a button closes. All of them settle, also when they are removed from outside (the phone's back
 * button, the offline page). A question has no answer then: `undefined`, which is not a "no". Where "no" does
 * something, compare with `false`.
 */
@Injectable({ providedIn: 'root' })
export class AlertService {
  private readonly kit = inject(AlertController);
  private readonly texts = inject(VariablesStateService);
  private readonly loadingState = inject(AppLoadingStateService);
  /** Questions that are asked but not yet shown. The screen still takes taps then, and may ask the same again. */
  private readonly coming = new Set<string>();
  private readonly openErrors = new Map<string | undefined, Promise<boolean>>();
  /** Ends with false: whatever waits for it has not been read. */
  private keptAway?: Promise<false>;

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

  /** Two ways and a cancel button: answers true for the second way only, after running the button's function. */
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
   * It goes by itself when the visit ends for which it matters. False when a screen that nothing may cover has kept the
   * alert away, or has removed it: then the guest may not have read it.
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
   * Alerts asked for meanwhile settle only then: a caller that tries again after each alert would loop.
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
    // what a failure in the script says is not for the guest
    const { error_description } = error as { error_description?: string };
    return error_description ?? this.texts.getVariable('global.baseErrorText');
  }

  private ask<T>(options: AlertOptions, answers: Answer<T>[]): Promise<T | undefined> {
    return new Promise((resolve, reject) => {
      const question = JSON.stringify(options);
      if (this.coming.has(question)) return resolve(undefined); // a double tap asks once, and goes on once
      this.coming.add(question);
      const buttons = answers.map(({ value, ...button }) => ({ ...button, handler: () => resolve(value) }));
      this.show({ ...options, buttons })
        .finally(() => this.coming.delete(question))
        .then(({ gone }) => gone)
        .then(() => resolve(undefined), reject);
    });
  }

  /** Answers with the alert when it is there, and with a promise for when it has gone: whether it could be read. */
  private async show(options: AlertOptions): Promise<{ alert: HTMLIonAlertElement; gone: Promise<boolean> }> {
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
    this.loadingState.setSplashScreenState(false); // behind it a phone's guest would never see the alert
    // The kit names an alert by its headings only.
    if (!options.header && !options.subHeader)
      alert.querySelector('[role=alertdialog]')?.setAttribute('aria-label', alert.message as string);
    const gone = alert.onDidDismiss().then(() => !this.keptAway); // it may go while it is still on its way in
    await alert.present();
    if (!this.keptAway) return { alert, gone };
    const allowed = this.keptAway;
    await this.removeAllAlerts(); // it was on its way in when the others went
    return { alert, gone: allowed };
  }
}

/** A header without a message under it is written smaller. */
function withMessage(header?: string, message?: string): AlertOptions {
  return message ? { header, message } : { subHeader: header };
}
