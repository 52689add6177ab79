import { DestroyRef, DOCUMENT, ElementRef, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { EMPTY, fromEvent, switchMap, timer } from 'rxjs';
import { ConnectionSigns } from '../network/connection-signs';
import { CacheStateService } from '../start/cache-state-service';

/** A phone that wakes knows by then whether it has a connection. */
const WAKES_MS = 1000;

/** `isAsked`: the guest has pulled the page, and waits for what comes of it. */
type Load = (isAsked: boolean) => unknown;

interface Seen {
  /** Where the guest sees what is loaded; absent for what belongs to no screen. */
  element?: Element;
  /** Something else loads it when the guest comes back to the page. */
  comesWithPage?: boolean;
}

/**
 * Says when a screen reads anew what it shows, because the till, the kitchen or another phone may have changed it: the
 * guest comes back to the app or to the page, pulls it, or has shown the code at the till, or a notification comes.
 */
@Injectable({ providedIn: 'root' })
export class LookAgain {
  private readonly cache = inject(CacheStateService);
  private readonly page = inject(DOCUMENT);
  private readonly signs = inject(ConnectionSigns);
  private readonly loads = new Map<Load, Seen>();

  constructor() {
    const online$ = timer(WAKES_MS).pipe(switchMap(() => this.signs.network()));
    fromEvent(this.page, 'visibilitychange')
      .pipe(
        switchMap(() => (this.page.hidden ? EMPTY : online$)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.lookQuietly());

    const left = new WeakSet<EventTarget>(); // a page that opens loads by itself
    const onPage = (event: string, act: (page: Element) => void) =>
      this.page.addEventListener(event, ({ target }) => act(target as Element), { capture: true }); // it does not bubble
    onPage('ionViewDidLeave', (page) => left.add(page));
    onPage('ionViewWillEnter', (page) => left.has(page) && this.lookQuietly(page));
  }

  add(load: Load, seen: Seen): () => void {
    this.loads.set(load, seen);
    return () => this.loads.delete(load);
  }

  /** Nothing that was kept in memory serves any more, here and on the other pages. Fails when a load has failed. */
  afresh(isAsked = false): Promise<void> {
    this.cache.forgetAll();
    return this.look(isAsked);
  }

  private lookQuietly(entered?: Element): void {
    this.look(false, entered).catch(console.warn);
  }

  /** What stands on the page that the guest enters, or else all that is in sight. */
  private async look(isAsked = false, entered?: Element): Promise<void> {
    const isSeen = ({ element, comesWithPage }: Seen) =>
      entered ? !comesWithPage && entered.contains(element ?? null) : !element?.closest('.ion-page-hidden');
    const loads = [...this.loads].filter(([, seen]) => isSeen(seen));
    await Promise.all(loads.map(([load]) => load(isAsked)));
  }
}

/**
 * Runs the load whenever the guest looks again at the component that calls this. A service that calls it hears of each
 * return to the app. The load asks behind what is in sight, and a failure takes nothing away.
 */
export function lookAgain(load: Load, seen: Seen = {}): void {
  const element = inject<ElementRef<Element>>(ElementRef, { optional: true })?.nativeElement;
  inject(DestroyRef).onDestroy(inject(LookAgain).add(load, { element, ...seen }));
}
