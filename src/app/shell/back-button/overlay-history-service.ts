import { HashLocationStrategy, type LocationChangeListener, LocationStrategy } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { ModalCtrlService } from '../../core/modals';
import { GlobalWindow, PlatformService } from '../../core/platform';
import { SHOP } from '../start/shop';
import { WidgetPopups } from '../widgets';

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

/** What is noted in an entry of the history when something opens over its page. */
interface Place {
  /** The same in the page's own entry and in those of what lies over it. */
  page: number;
  /** How many things lie over the page there. */
  depth: number;
  /** The entry's own number in the history, from 1 on. */
  at?: number;
}

const placeIn = (state: unknown) => (state as { place?: Place } | null)?.place;

/** What the router knows of the browser's history. It hears nothing of the entries that belong to overlays. */
@Injectable()
export class PageLocationStrategy extends HashLocationStrategy {
  // `OverlayHistoryService` sets both.
  isSpent = (): boolean => false;
  takeStep = (): boolean => false;

  /** When an overlay has closed, the next page takes the place of its entry. */
  override pushState(...page: Parameters<HashLocationStrategy['pushState']>): void {
    if (this.isSpent()) super.replaceState(...page);
    else super.pushState(...page);
  }

  /** The page gets another address, and its entry keeps its place. */
  override replaceState(state: unknown, ...page: [string, string, string]): void {
    super.replaceState({ ...(state as object), place: placeIn(this.getState()) }, ...page);
  }

  override onPopState(listener: LocationChangeListener): void {
    super.onPopState((event) => {
      if (event.type !== 'popstate' || !this.takeStep()) listener(event);
    });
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
  private readonly shop = inject(SHOP);
  private readonly modals = inject(ModalCtrlService);
  private readonly popups = inject(WidgetPopups);
  /** The open overlays; the last one opened comes last. */
  private open: Overlay[] = [];
  /** From when a frame is gone until the browser has left its entries. */
  private isReturning = false;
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
    const pages = inject(LocationStrategy) as PageLocationStrategy;
    pages.isSpent = () => this.readDepth() > this.countOpen();
    pages.takeStep = () => this.takeStep();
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
    const { history, location } = this.window;
    const count = this.countOpen();
    const page = placeIn(history.state)?.page ?? Math.random();
    const placed = (depth: number, at?: number) =>
      [{ ...history.state, place: { page, depth, at } }, '', location.href] as const;
    if (count && !this.readDepth()) history.replaceState(...placed(0));
    for (let depth = this.readDepth() + 1; depth <= count; depth++) {
      history.pushState(...placed(depth));
      history.replaceState(...placed(depth, history.length)); // it is the last one now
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
      this.isReturning = true;
      history.go(at - history.length);
    }); // when the frame is gone: it would go back with the browser
  }

  private noteEntry(): void {
    const { history, location } = this.window;
    this.last = placeIn(history.state);
    if (this.last) this.addresses.set(this.last.page, location.hash);
  }

  /** Whether the browser's step stays on the page. Then it closes what lies there, and the router need not hear of it. */
  private takeStep(): boolean {
    if (this.isReturning) {
      this.isReturning = false;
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
    if (!steps) return false;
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
