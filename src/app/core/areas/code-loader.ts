import { inject, Injectable, Injector } from '@angular/core';
import { AlertService } from '../alerts/alert-service';
import { GlobalWindow } from '../platform/global-window';
import { VariablesStateService } from '../texts/variables-state-service';
import type { Lazy } from './area';

const SECOND_TRY_MS = 800;

export async function withSecondTry<Code>(source: Lazy<Code>): Promise<Code> {
  try {
    return await source();
  } catch {
    await new Promise((resolve) => setTimeout(resolve, SECOND_TRY_MS));
    return source();
  }
}

/** Fetches the code behind a tap. The line may break, or a new release may have taken the file away. */
@Injectable({ providedIn: 'root' })
export class CodeLoader {
  private readonly injector = inject(Injector);
  private isAsking = false;

  /** When this fails, the guest has been told. */
  async load<Code>(source: Lazy<Code>): Promise<Code> {
    try {
      return await withSecondTry(source);
    } catch (error) {
      if (!this.isAsking) void this.offerReload();
      throw error;
    }
  }

  private async offerReload(): Promise<void> {
    this.isAsking = true;
    const window = this.injector.get(GlobalWindow);
    const texts = this.injector.get(VariablesStateService);
    const header = texts.getVariable('codeLoadError.header');
    const message = texts.getVariable('codeLoadError.message');
    const reloads = await this.injector
      .get(AlertService)
      .confirm({ header, message })
      .catch(() => window.confirm(`${header}\n${message}`)); // the code of our own alert may be missing too
    this.isAsking = false;
    if (reloads) window.location.reload();
  }
}
