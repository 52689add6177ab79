import { inject, Injectable } from '@angular/core';
import { LoadingController } from '../../core/kit';
import { VariablesStateService } from '../../core/texts';

/** What is done sooner would only make the overlay flash. */
const SHOWS_AFTER_MS = 150;
const GONE_AFTER_MS = 1000;

@Injectable({ providedIn: 'root' })
export class WaitingService {
  private readonly kit = inject(LoadingController);
  private readonly texts = inject(VariablesStateService);

  /** Covers the screen with "please wait" until the work has ended, one way or the other. */
  async during<Result>(work: Promise<Result>): Promise<Result> {
    let overlay: Promise<HTMLIonLoadingElement> | undefined;
    const timer = setTimeout(() => (overlay = this.show()), SHOWS_AFTER_MS);
    try {
      return await work;
    } finally {
      clearTimeout(timer);
      overlay?.then(takeAway).catch(console.error);
    }
  }

  private async show(): Promise<HTMLIonLoadingElement> {
    const message = this.texts.getVariable('global.loadingMessage');
    const overlay = await this.kit.create({ message, keyboardClose: false });
    await overlay.present();
    return overlay;
  }
}

/** A window that opens meanwhile can swallow the end of its fading: unseen, it would go on holding the keyboard. */
function takeAway(overlay: HTMLIonLoadingElement): Promise<boolean> {
  setTimeout(() => overlay.remove(), GONE_AFTER_MS);
  return overlay.dismiss();
}
