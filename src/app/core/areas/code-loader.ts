import { inject, Injectable, Injector } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { AlertController } from '../kit';
import { NetworkStateService } from '../network/network-state-service';
import { GlobalWindow } from '../platform/global-window';
import { NetworkStatus } from '../platform/status';
import { VariablesStateService } from '../texts/variables-state-service';
import type { Lazy } from './area';

const FIRST_PAUSE_MS = 3000;
const LONGEST_PAUSE_MS = 60_000;

/**
 * Loads code that the first screen does not need. This may fail: the line may break, or a new release may have removed
 * the file. Each `import()` asks for its file twice before that.
 */
@Injectable({ providedIn: 'root' })
export class CodeLoader {
  private readonly injector = inject(Injector);

  /** For what the guest has tapped. When it fails, the guest is told, and the next tap asks for the file again. */
  async load<Code>(source: Lazy<Code>): Promise<Code> {
    try {
      return await source();
    } catch (error) {
      void this.tell();
      throw error;
    }
  }

  /**
   * For what is needed without a tap, such as the code for a later moment: asks again until it has come, or until a
   * failure after which that is not worth it.
   */
  async loadInTime<Code>(
    source: Lazy<Code>,
    isWorthIt?: (error: unknown) => Promise<boolean>,
  ): Promise<Code> {
    for (let pause = FIRST_PAUSE_MS; ; pause = Math.min(2 * pause, LONGEST_PAUSE_MS)) {
      try {
        return await source();
      } catch (error) {
        if (isWorthIt && !(await isWorthIt(error))) throw error;
        console.warn(error);
        await new Promise((resolve) => setTimeout(resolve, pause));
      }
    }
  }

  private async tell(): Promise<void> {
    // several files may fail together, and one alert is enough
    if (await this.injector.get(AlertController).getTop()) return;
    const window = this.injector.get(GlobalWindow);
    const texts = this.injector.get(VariablesStateService);
    const alerts = this.injector.get(AlertService);
    const isOffline = this.injector.get(NetworkStateService).getNetworkStatus() === NetworkStatus.Error;
    const [header, message] = (
      isOffline
        ? ['offlinePage.title', 'apiHelper.checkConnectionWarning']
        : ['codeLoadError.header', 'codeLoadError.message']
    ).map((key) => texts.getVariable(key));
    const text = `${header}\n${message}`; // the browser's own alert shows it when the code of ours is missing too
    if (isOffline) {
      // no reload without a network: it would end at the browser's error page
      await alerts.alert(header, message).catch(() => window.alert(text));
    } else if (await alerts.confirm({ header, message }).catch(() => window.confirm(text))) {
      window.location.reload();
    }
  }
}
