/** The object from which a page reads its data. It is given the loader, and may be told of each load. */
export interface LoaderTarget {
  setLoader(loader: { reload(): Promise<unknown> }): void;
  onLoadCallback?(target: this): void;
}

const newestLoaders = new WeakMap<LoaderTarget, unknown>();

/** One load of a route's data into the object that the page reads; it knows how to run the same load again. */
export class ResolverLoader<Target extends LoaderTarget, Data, Params = Record<string, string>> {
  readonly promise: Promise<Target>;
  private settle!: { resolve: (target: Target) => void; reject: (error: unknown) => void };

  constructor(
    private readonly target: Target,
    readonly params: Params,
    readonly isReloading: boolean,
    /** Starts the load and ends it with `resolve` or `reject` of the loader that it is given. */
    private readonly onLoad: (loader: ResolverLoader<Target, Data, Params>) => void,
    private readonly onFill: (target: Target, data: Data) => void,
  ) {
    newestLoaders.set(target, this);
    this.promise = new Promise((resolve, reject) => {
      this.settle = { resolve, reject };
      onLoad(this);
    });
  }

  reload(): Promise<Target> {
    return new ResolverLoader(this.target, this.params, true, this.onLoad, this.onFill).promise;
  }

  resolve(data: Data): void {
    // a reply that a newer load has overtaken must not put old data back
    if (newestLoaders.get(this.target) === this) {
      this.onFill(this.target, data);
      this.target.setLoader(this);
      this.target.onLoadCallback?.(this.target);
    }
    this.settle.resolve(this.target);
  }

  reject(error: unknown): void {
    this.settle.reject(error);
  }
}
