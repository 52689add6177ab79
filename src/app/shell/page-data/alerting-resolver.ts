import { inject } from '@angular/core';
import { AlertService } from '../../core/alerts';
import type { ResolverLoader } from '../../core/page-data';
import { PageResolverBase, type PageResolverTarget } from '../routes';

/**
 * Loads a page with one request. When that fails the guest reads why, and stays where they were. A page that is loaded
 * again keeps what it shows, without a word.
 */
export abstract class AlertingResolver<Target extends PageResolverTarget, Data> extends PageResolverBase<
  Target,
  Data
> {
  protected readonly alerts = inject(AlertService);
  /** When true, the navigation ends only after the guest has closed the alert. */
  protected readonly waitsForAlert: boolean = false;

  protected abstract request(loader: ResolverLoader<Target, Data>): Promise<Data>;

  protected tellFailure(error: unknown): Promise<unknown> {
    return this.alerts.error(error);
  }

  protected async onLoad(loader: ResolverLoader<Target, Data>): Promise<void> {
    try {
      loader.resolve(await this.request(loader));
    } catch (error) {
      const closed = loader.isReloading || this.tellFailure(error);
      if (this.waitsForAlert) await closed;
      loader.reject(error);
    }
  }
}
