import { inject, Injectable } from '@angular/core';
import { Keyboard } from '@capacitor/keyboard';
import { PlatformService } from '../platform/platform-service';

@Injectable({ providedIn: 'root' })
export class KeyboardService {
  private readonly platform = inject(PlatformService);

  /** Puts a phone's keyboard away; a browser does as it likes. */
  hide(): void {
    if (this.platform.isNativePlatform()) Keyboard.hide().catch(console.warn);
  }
}
