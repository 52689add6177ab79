import { HashLocationStrategy, type LocationChangeListener, LocationStrategy } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { NavController } from '../../core/kit';
import { ModalCtrlService } from '../../core/modals';
import { GlobalWindow, PlatformService } from '../../core/platform';
import { WidgetPopups } from '../../core/widget-popups';
import { SHOP } from '../start/shop';

type Overlay = HTMLElement & { dismiss?(): Promise<boolean>; close?(): Promise<boolean> };

/** Sheets, alerts, questions at the table, the side menu, and the marketing widgets' popups. */
const OPENS = [
  'ionModalWillPresent',
  'ionAlertWillPresent',
  'ionPopoverWillPresent',
  'ionWillOpen',
  'ecom-popup-opens',
];
const CLOSES = [
  'ionModalWillDismiss',
  'ionAlertWillDismiss',
  'ionPopoverWillDismiss',
  'ionWillClose',
  'ecom-popup-closes',
];

/** What is noted in each entry of the history. */
interface Place {
  /** The same in the page's own entry and in those of what lies over it. */
  page: number;
  /** How many things lie over the page there. */
  depth: number;
  /** The entry's own number in the history, from 1 on. Only what lies over a page needs it. */
  at?: number;
  /** The page of each entry before this one. */
  behind: string[];
}

const placeIn = (state: unknown) => (state as { place?: Place } | null)?.place;
const pageOf = (address: string) => address.split(/[?#]/)[0];
const newPlace = (behind: string[] = []): Place => ({ page: Math.random(), depth: 0, behind });
/** A frame on the page may have taken the browser's step. */
const LONGEST_STEP_MS = 1000;

type Address = [title: string, path: string, query: string];

/**
 * What the router knows of the browser's history. It hears nothing of the entries that belong to overlays. A page that
 * takes the place of another one and has an entry before it returns to that entry: so whoever has gone back in the app
 * is back for the browser, too.
 */
@Injectable()
export class PageLocationStrategy extends HashLocationStrategy {
  // `OverlayHistoryService` sets these.
  isSpent = (): boolean => false;
  takeStep?: () => boolean;
  /** What is to be written when the browser has returned to an earlier entry. */
  private unwritten?: () => void;
  /** The page of that entry. */
  private goal?: string;
  private limit?: ReturnType<typeof setTimeout>;

  get isReturning(): boolean {
    return !!this.unwritten;
  }

  override pushState(state: unknown, ...address: Address): void {
    if (this.waits(() => this.pushState(state, ...address))) return;
    const { depth, behind } = this.place;
    const page = pageOf(this.path());
    // When an overlay has closed, the next page takes the place of its entry.
    if (this.isSpent()) {
      const place = newPlace(behind.map((other, at) => (at < behind.length - depth ? other : page)));
      super.replaceState({ ...(state as object), place }, ...address);
    } else {
      super.pushState({ ...(state as object), place: newPlace([...behind, page]) }, ...address);
    }
  }

  /** The page gets another address, and its entry keeps its place. */
  override replaceState(state: unknown, ...address: Address): void {
    if (this.waits(() => this.replaceState(state, ...address))) return;
    const write = () => super.replaceState({ ...(state as object), place: this.place }, ...address);
    const page = pageOf(address[1]);
    const isBehind = page !== pageOf(this.path()) && this.place.behind.includes(page);
    if (this.takeStep && isBehind) this.return(1, write, page);
    else write();
  }

  /** The browser does so a moment later. Meanwhile the app may go on. */
  return(steps: number, write = () => {}, goal?: string): void {
    this.unwritten = write;
    this.goal = goal;
    this.limit = setTimeout(() => this.arrive(), LONGEST_STEP_MS);
    this.historyGo(-steps);
  }

  /**
   * To be called after each step of such a return. Pages are looked for one by one: a reload that follows at once on a
   * new entry loses it, and a greater step could lead out of the app.
   */
  goOn(): void {
    const { depth, behind } = this.place;
    const isThere = !depth && pageOf(this.path()) === this.goal;
    clearTimeout(this.limit);
    if (this.goal && !isThere && behind.includes(this.goal)) this.return(1, this.unwritten, this.goal);
    else this.arrive();
  }

  /** Ends when the last address is written. */
  returned(): Promise<void> {
    return new Promise((resolve) => {
      const look = () => void (this.waits(look) || resolve());
      look();
    });
  }

  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((event) => {
      if (event.type !== 'popstate' || !this.takeStep?.()) listener(event);
    });
  }

  private get place(): Place {
    return placeIn(this.getState()) ?? newPlace();
  }

  /** Whether an address can't be written yet, because the browser is on its way back. */
  private waits(write: () => void): boolean {
    const before = this.unwritten;
    if (before)
      this.unwritten = () => {
        before();
        write();
      };
    return !!before;
  }

  private arrive(): void {
    const write = this.unwritten;
    this.unwritten = undefined;
    write?.();
  }
}

/**
 * In a browser "back" closes what lies over the page, and the page stays. For this each sheet, alert and menu has an
 * entry in the history, with the address of the page. An overlay that is closed in another way leaves its entry there,
 * and the next overlay or page takes it over. The app does not go back to the page by itself then: on a slow phone that
 * would come late, and hit a page that has opened since.
 */
@Injectable({ providedIn: 'root' })
export class OverlayHistoryService {
  private readonly window = inject(GlobalWindow);
  private readonly router = inject(Router);
  private readonly nav = inject(NavController);
  private readonly pages = inject(LocationStrategy) as PageLocationStrategy;
  private readonly shop = inject(SHOP);
  private readonly modals = inject(ModalCtrlService);
  private readonly popups = inject(WidgetPopups);
  /** The open overlays; the last one opened comes last. */
  private open: Overlay[] = [];
  /** The entry of the history at which the guest is, to compare with after the browser's next step. */
  private last?: Place;
  /** The present address of each page that something has lain over, from the "#" on. Its own entry may have an older one. */
  private readonly addresses = new Map<number, string>();

  /** To be called once, at the start. */
  enable(): void {
    if (inject(PlatformService).isNativePlatform()) return; // on a phone `HardWareBackService` does this
    const { document } = this.window;
    const ending = new AbortController();
    const { signal } = ending;
    inject(DestroyRef).onDestroy(() => ending.abort());
    // A popup sends its events from inside its shadow tree.
    const overlayOf = (event: Event) => event.composedPath()[0] as Overlay;
    for (const name of OPENS)
      document.addEventListener(name, (event) => this.add(overlayOf(event)), { signal });
    for (const name of CLOSES)
      document.addEventListener(name, (event) => this.remove(overlayOf(event)), { signal });
    document.addEventListener('ionModalDidDismiss', ({ target }) => this.leaveFrames(target as Overlay), {
      signal,
    });
    this.pages.isSpent = () => this.readDepth() > this.countOpen();
    this.pages.takeStep = () => this.takeStep();
    this.nav.returned = () => this.pages.returned();
    const ends = [NavigationEnd, NavigationCancel, NavigationError];
    this.router.events.subscribe((event) => {
      if (ends.some((end) => event instanceof end)) this.addEntries();
    });
  }

  /** How many overlays were open at the present entry of the history. */
  private readDepth(): number {
    return placeIn(this.window.history.state)?.depth ?? 0;
  }

  private countOpen(): number {
    this.open = this.open.filter(({ isConnected }) => isConnected);
    return this.open.length;
  }

  private add(overlay: Overlay): void {
    const isCity = overlay.localName === 'ion-modal' && this.modals.getTopName() === 'CitiesListPage';
    if (isCity && this.shop.isMultiCity && !this.shop.cityId) return; // who does not want to choose one may leave
    this.remove(overlay);
    this.open.push(overlay);
    this.addEntries();
  }

  private remove(overlay: Overlay): void {
    this.open = this.open.filter((other) => !overlay.contains(other));
  }

  private addEntries(): void {
    if (this.pages.isReturning) return;
    const { history, location } = this.window;
    const count = this.countOpen();
    const placed = (place: Place) => [{ ...history.state, place }, '', location.href] as const;
    if (!placeIn(history.state)) history.replaceState(...placed(newPlace())); // the first page has yet to open
    for (let depth = this.readDepth() + 1; depth <= count; depth++) {
      const { page, behind } = placeIn(history.state)!;
      const place = { page, depth, behind: [...behind, pageOf(location.hash.slice(1))] };
      history.pushState(...placed(place));
      history.replaceState(...placed({ ...place, at: history.length })); // it is the last one now
    }
    this.noteEntry();
  }

  /**
   * Each page that a bank or another site has opened in a sheet's frame has an entry, too. They outlive the frame, and
   * "back" would do nothing there, once for each. So the browser returns to the sheet's own entry. That changes nothing
   * on the screen, and the next sheet may open meanwhile.
   */
  private leaveFrames(sheet: Overlay): void {
    const { history, location } = this.window;
    const { at } = placeIn(history.state) ?? {};
    if (!at || history.length <= at || !sheet.querySelector('iframe')) return;
    queueMicrotask(() => {
      // The guest may have gone back inside the frame. From a new last entry on, the way is known.
      history.pushState(history.state, '', location.href);
      this.pages.return(history.length - at);
    }); // when the frame is gone: it would go back with the browser
  }

  private noteEntry(): void {
    const { history, location } = this.window;
    this.last = placeIn(history.state);
    if (this.last) this.addresses.set(this.last.page, location.hash);
  }

  /** Whether the browser's step stays on the page. Then it closes what lies there, and the router need not hear of it. */
  private takeStep(): boolean {
    if (this.pages.isReturning) {
      this.pages.goOn();
      this.addEntries();
      return true;
    }
    const { history } = this.window;
    const from = this.last;
    const to = placeIn(history.state);
    const steps = from && from.page === to?.page ? to.depth - from.depth : 0;
    // Whoever opens the menu by its address and does not log in gets the main page. "Back" must not ask for the login again.
    const address = to && this.addresses.get(to.page);
    if (address) history.replaceState(history.state, '', address);
    this.noteEntry();
    if (!steps) {
      // The kit guesses the way from numbers that begin anew with each start.
      if (from && to) this.nav.setDirection(to.behind.length < from.behind.length ? 'back' : 'forward');
      // A long press on "back" leads past the sheets to another page.
      const passed = from?.depth ? this.open.filter(({ localName }) => localName === 'ion-modal') : [];
      for (const sheet of passed) void sheet.dismiss?.();
      return false;
    }
    if (steps < 0 && this.countOpen() > this.readDepth()) void this.closeTop();
    else history.go(Math.sign(steps)); // the overlay of that entry is closed already, so go one step further
    return true;
  }

  private async closeTop(): Promise<void> {
    const top = this.open.at(-1);
    const waitsForButton = top?.localName === 'ion-popover';
    await (this.popups.closeTop() ?? (waitsForButton || (top?.dismiss?.() ?? top?.close?.())));
    this.addEntries(); // the overlay may have refused to close
  }
}
