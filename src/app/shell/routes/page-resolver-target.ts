import type { LoaderTarget } from '../../core/page-data';

type Loader = Parameters<LoaderTarget['setLoader']>[0];

/** Base of what a resolver fills and its page reads. Its fields are signals, so that a reload shows at once. */
export abstract class PageResolverTarget implements LoaderTarget {
  private loader?: Loader;
  onLoadCallback?(target: this): void;

  /** The loader of the last successful load. */
  setLoader(loader: Loader): void {
    this.loader = loader;
  }

  readonly reload = (): Promise<unknown> => this.loader?.reload() ?? Promise.resolve(null);

  /** Runs after every load, and at once when there has been one. */
  onLoad(callback: (target: this) => void): void {
    this.onLoadCallback = callback;
    if (this.loader) callback(this);
  }
}
