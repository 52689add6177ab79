import {
  computed,
  DestroyRef,
  inject,
  signal,
  untracked,
  type Signal,
  type WritableSignal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  BehaviorSubject,
  defer,
  delayWhen,
  distinctUntilChanged,
  filter,
  from,
  map,
  Observable,
  of,
  take,
  timer,
} from 'rxjs';
import { AlertService } from '../alerts/alert-service';
import { cacheKeyOf } from './cache-id';
import { CacheStateService } from './cache-state-service';
import type { Latest } from './latest';
import { ApiRequestDelay, CacheTimeSeconds } from './load-defaults';

export interface LoadOptions<Reply, Question = unknown> {
  /** A kept reply answers no other question. */
  question?: Question;
  /** The load. A function is called only when the load really runs. */
  source$: Observable<Reply> | ((question: Question) => Promise<Reply> | Observable<Reply>);
  next?: (reply: Reply) => void;
  error?: (failure: unknown) => void;
  /** The screen or service that asked: the load is dropped with it. */
  destroyRef: DestroyRef;
  /** Least time in ms from the start to the delivery, so that a loading state never flickers; 0 turns it off. */
  delayTime?: number;
  /** Lifetime of the reply in the memory cache; 0 turns the cache off for this load. */
  timeCacheSeconds?: number;
  isForceCache?: boolean;
  cacheId?: string;
  isShowLoading?: boolean;
  /** The state key of the loading flag, "loading" when not given. */
  loadingStateKey?: string;
  /**
   * Of all loads with the same `Latest` only the newest counts. An older one changes nothing, not even the loading
   * flag.
   */
  latest?: Latest;
}

/** Base of the page stores: one state record, seen as streams, and loads with a flag, a least delay and a cache. */
export abstract class BaseStateService<State extends object> {
  protected readonly STATE_KEYS_ENUM: { readonly [Key in keyof State]: Key };
  private readonly $state: BehaviorSubject<State>;
  private readonly props = new Map<keyof State, Signal<unknown>>();
  private readonly state: WritableSignal<State>;
  protected readonly timeCacheSeconds = inject(CacheTimeSeconds);
  protected readonly delayTimeState = inject(ApiRequestDelay);
  protected readonly cacheStateService = inject(CacheStateService);
  protected readonly alertService = inject(AlertService);

  /** Every key that the store will ever use stands in the initial state, loading flags as booleans. */
  constructor(protected readonly initialState: State) {
    this.$state = new BehaviorSubject(initialState);
    this.state = signal(initialState);
    this.STATE_KEYS_ENUM = Object.fromEntries(
      Object.keys(initialState).map((key) => [key, key]),
    ) as typeof this.STATE_KEYS_ENUM;
  }

  /** Runs one load. The promise stays pending when the owner goes before the reply comes. */
  runObservable<Reply, Question = unknown>(options: LoadOptions<Reply, Question>): Promise<void> {
    const { source$, next, error, destroyRef, question } = options;
    const { isForceCache = false, isShowLoading = true, loadingStateKey } = options;
    const { delayTime = this.delayTimeState, timeCacheSeconds = this.timeCacheSeconds } = options;
    const keyNow = () => options.cacheId && this.keyOf(options.cacheId, question);
    const cacheId = keyNow();
    const isLatest = options.latest?.begin() ?? (() => true);
    const setLoading = (value: boolean) =>
      isShowLoading && isLatest() && this.setLoading(value, loadingStateKey);
    const cache = this.cacheStateService;
    const startedAt = Date.now();

    return new Promise((resolve, reject) => {
      const fail = (failure: unknown) => {
        if (!isLatest()) return resolve();
        setLoading(false);
        error?.(failure);
        reject(failure);
      };
      /** When `next` fails on a reply, the load has failed, and the reply is not kept. */
      const deliver = (reply: Reply, keep?: (reply: Reply) => void) => {
        try {
          if (isLatest()) next?.(reply);
        } catch (failure) {
          return fail(failure);
        }
        // The guest may have chosen another café meanwhile, and nobody knows of which this menu is.
        if (isLatest() && cacheId === keyNow()) keep?.(reply);
        resolve();
      };

      if (cacheId && timeCacheSeconds && cache.checkCache(isForceCache, cacheId)) {
        deliver(cache.getCache(cacheId) as Reply);
        setLoading(false);
        return;
      }

      const keep = cache.keeper(cacheId, timeCacheSeconds);
      setLoading(true);
      defer((): Observable<Reply> =>
        typeof source$ === 'function' ? from(source$(question as Question)) : source$,
      )
        .pipe(
          take(1),
          delayWhen(() => {
            const wait = startedAt + delayTime - Date.now();
            return wait > 0 ? timer(wait) : of(true);
          }),
          takeUntilDestroyed(destroyRef),
        )
        .subscribe({
          next: (reply) => deliver(reply, keep),
          error: fail,
          complete: () => setLoading(false), // also when the owner has gone
        });
    });
  }

  /** Under this a reply is kept. */
  protected keyOf(cacheId: string, question: unknown): string {
    return cacheKeyOf(cacheId, question);
  }

  updateState<Key extends keyof State>(key: Key, value: State[Key]): void {
    const state = { ...this.$state.value, [key]: value };
    untracked(() => this.state.set(state));
    this.$state.next(state);
  }

  setLoading(value: boolean, key = 'loading'): void {
    if (typeof this.$state.value[key as keyof State] === 'boolean') {
      this.updateState(key as keyof State, value as State[keyof State]);
    } else {
      console.error(`Unprocessable state key - ${key}. Loading state key should be typeof Boolean`);
    }
  }

  getComputedProp$<Key extends keyof State>(key: Key): Observable<NonNullable<State[Key]>> {
    return this.$state.pipe(
      map((state) => state[key]),
      filter((value): value is NonNullable<State[Key]> => value !== null && value !== undefined),
      distinctUntilChanged(),
    );
  }

  /** Templates, `computed` and `effect` follow it. */
  getProp<Key extends keyof State>(key: Key): State[Key] {
    let prop = this.props.get(key); // one signal for each key, so that its readers do not hear of changes to the others
    if (!prop) this.props.set(key, (prop = computed(() => this.state()[key])));
    return prop() as State[Key];
  }

  /** Settles when the alert has been closed. */
  async showAlert({ header, message = '' }: { header: string; message?: string }): Promise<void> {
    await this.alertService.alert(header, message);
  }

  /** Shows what a reply says of its failure, or the given text. */
  async showError(error: unknown = ''): Promise<void> {
    await this.alertService.error(error);
  }
}
