import { Injectable } from '@angular/core';
import { Share } from '@capacitor/share';

@Injectable({ providedIn: 'root' })
export class ShareService {
  /** Opens the system's share sheet. Never fails: the guest may back out, and a browser may have none. */
  async share(title: string, text: string): Promise<void> {
    await Share.share({ title, text, dialogTitle: title }).catch(console.warn);
  }
}
