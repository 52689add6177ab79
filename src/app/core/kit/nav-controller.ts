import { Injectable } from '@angular/core';
import { NavController as KitNavController } from '@ionic/angular/common';

type Way = Parameters<KitNavController['navigateBack']>;

/** Whoever goes back leaves the page for good: the browser's history must not lead to it again. */
@Injectable({ providedIn: 'root' })
export class NavController extends KitNavController {
  /** Ends when the browser's history is where the app is. `OverlayHistoryService` knows of it. */
  returned = (): Promise<void> => Promise.resolve();

  /** The kit's own `pop()` comes here, too. */
  override navigateBack(page: Way[0], options?: Way[1]): Promise<boolean> {
    return super.navigateBack(page, { replaceUrl: true, ...options });
  }
}
