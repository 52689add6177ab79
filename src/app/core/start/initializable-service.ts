const START_LIMIT_MS = 10_000;

/**
 * Base of every service whose start is asynchronous. Its users await `ready()` before they call it.
 * A subclass overrides `doInit` and ends it with `initResolve` or `initReject`.
 */
export abstract class InitializableService {
  private isRejected = false;
  private resolve!: () => void;
  private reject!: (reason: unknown) => void;
  private readonly lateStart: ReturnType<typeof setTimeout>;
  private readonly started = new Promise<void>((resolve, reject) => {
    this.resolve = resolve;
    this.reject = reject;
  });

  /**
   * Every subclass has a constructor of its own that passes its name, because the production build shortens class
   * names. `doInit` runs when the services of `waitFor` have started, or in a later task when there is no such list.
   */
  constructor(
    private readonly serviceName: string,
    waitFor?: readonly InitializableService[],
  ) {
    // keeps the browser from reporting it; whoever awaits `started` still gets the failure
    this.started.catch(() => undefined);
    if (waitFor) {
      void Promise.all(waitFor.map((service) => service.ready())).then(
        () => this.start(),
        () => undefined, // when one of them fails to start, this one never does
      );
    } else {
      setTimeout(() => this.start());
    }
    this.lateStart = setTimeout(() => this.reportLateStart(), START_LIMIT_MS);
  }

  /** The callback runs once the service has started, also when that was long ago. */
  ready(callback?: () => void): Promise<void> {
    if (callback) this.started.then(callback, () => undefined);
    return this.started;
  }

  protected doInit(): void | Promise<void> {
    this.initResolve();
  }

  protected initResolve(): void {
    clearTimeout(this.lateStart);
    this.resolve();
  }

  protected initReject(reason?: unknown): void {
    this.isRejected = true;
    this.reject(reason);
  }

  private async start(): Promise<void> {
    try {
      await this.doInit();
    } catch (error) {
      console.error(error); // the service stays unready
    }
  }

  private reportLateStart(): void {
    console.warn(`${this.serviceName} init ${this.isRejected ? 'rejected' : 'wait'}`);
  }
}
