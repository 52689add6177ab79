import { inject, Injectable } from '@angular/core';
import { LoadingController } from '../../core/kit';
import { VariablesStateService } from '../../core/texts';

/** What is done sooner would only make the overlay flash. */
const SHOWS_AFTER_MS = 150;

@Injectable({ providedIn: 'root' })
export class WaitingService {
  private readonly kit = inject(LoadingController);
  private readonly texts = inject(VariablesStateService);

  /**
   * Covers the screen with "please wait" until the work has ended, one way or the other. Answers only when the cover
   * has gone: a window that opens while it comes or goes can swallow the end of that move, and it would stay for ever.
   */
  async during<Result>(work: Promise<Result>): Promise<Result> {
    let isOver = false;
    let shown: Promise<HTMLIonLoadingElement> | undefined;
    const show = async () => {
      const message = this.texts.getVariable('global.loadingMessage');
      const overlay = await this.kit.create({ message, keyboardClose: false, animated: false });
      if (isOver)
        overlay.remove(); // its code came late
      else shown = overlay.present().then(() => overlay);
    };
    const timer = setTimeout(() => void show().catch(console.error), SHOWS_AFTER_MS);
    try {
      return await work;
    } finally {
      isOver = true;
      clearTimeout(timer);
      await shown?.then((overlay) => overlay.dismiss()).catch(console.error);
    }
  }
}
