import { inject, Injectable } from '@angular/core';
import { Share } from '@capacitor/share';
import { GlobalWindow, PlatformService } from '../platform';

@Injectable({ providedIn: 'root' })
export class ShareService {
  private readonly isPhone = inject(PlatformService).isNativePlatform();
  private readonly browser = inject(GlobalWindow).navigator;

  /**
   * Opens the system's share sheet. Never fails: the guest may back out, and a browser may have none. A browser is asked
   * at once, because it shares only within the tap, and the plugin would have to fetch its code first.
   */
  async share(title: string, text: string): Promise<void> {
    try {
      if (this.isPhone) await Share.share({ title, text, dialogTitle: title });
      else await this.browser.share({ title, text });
    } catch (error) {
      console.warn(error);
    }
  }
}
