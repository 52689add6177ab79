import { inject } from '@angular/core';
import { ResolverLoader } from '../../core/page-data';
import { InitializableService } from '../../core/start';
import { BootstrapService } from '../start/bootstrap-service';
import type { PageResolverTarget } from './page-resolver-target';

/** Base of the resolvers that load a page's data before the page opens, once the app has started. */
export abstract class PageResolverBase<
  Target extends PageResolverTarget,
  Data,
  Params = Record<string, string>,
> extends InitializableService {
  constructor() {
    super('PageResolverBase', [inject(BootstrapService)]);
  }

  async load(params: Params): Promise<Target> {
    await this.ready();
    const loader = new ResolverLoader<Target, Data, Params>(
      this.createTarget(),
      params,
      false,
      (load) => void this.run(load),
      (target, data) => this.onFill(target, data),
    );
    return loader.promise;
  }

  protected abstract createTarget(): Target;

  /** Fetches the data for `loader.params` and ends with `loader.resolve`, or after an alert with `loader.reject`. */
  protected abstract onLoad(loader: ResolverLoader<Target, Data, Params>): void | Promise<void>;

  protected abstract onFill(target: Target, data: Data): void;

  /** An error in `onLoad` ends the navigation too: else it would never end, and the tapped button would seem dead. */
  private async run(loader: ResolverLoader<Target, Data, Params>): Promise<void> {
    try {
      await this.onLoad(loader);
    } catch (error) {
      loader.reject(error);
    }
  }
}
