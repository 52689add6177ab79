import { HashLocationStrategy, LocationStrategy } from '@angular/common';
import { DestroyRef, inject, Injectable } from '@angular/core';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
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

/** Gives the next page the place of an entry whose overlay has closed. */
@Injectable()
export class PageLocationStrategy extends HashLocationStrategy {
  isSpent = (): boolean => false;

  override pushState(...page: Parameters<HashLocationStrategy['pushState']>): void {
    if (this.isSpent()) this.replaceState(...page);
    else super.pushState(...page);
  }
}

/**
 * In a browser "back" closes what lies over the page, and the page stays: each sheet, alert and menu has an entry of its
 * own in the history, with the page's address. One that closes otherwise leaves its entry to the next overlay or page:
 * a step back of our own would be late on a slow phone, and turn the page that the app has gone on to.
 */
@Injectable({ providedIn: 'root' })
export class OverlayHistoryService {
  private readonly window = inject(GlobalWindow);
  private readonly router = inject(Router);
  private readonly shop = inject(SHOP);
  private readonly popups = inject(WidgetPopups);
  /** In the order of their opening. */
  private open: Overlay[] = [];
  /** Where the guest was before the browser's next step. */
  private page = '';
  private depth = 0;

  /** To be called once, at the start. */
  enable(): void {
    if (inject(PlatformService).isNativePlatform()) return; // the phone's own button does it
    const { document } = this.window;
    const ending = new AbortController();
    const { signal } = ending;
    inject(DestroyRef).onDestroy(() => ending.abort());
    // A popup stands in a tree of its own.
    const overlayOf = (event: Event) => event.composedPath()[0] as Overlay;
    for (const name of OPENS)
      document.addEventListener(name, (event) => this.add(overlayOf(event)), { signal });
    for (const name of CLOSES)
      document.addEventListener(name, (event) => this.remove(overlayOf(event)), { signal });
    this.window.addEventListener('popstate', (event) => this.onPopState(event), { capture: true, signal });
    const pages = inject(LocationStrategy);
    if (pages instanceof PageLocationStrategy) pages.isSpent = () => this.readDepth() > this.countOpen();
    const ends = [NavigationEnd, NavigationCancel, NavigationError];
    this.router.events.subscribe((event) => {
      if (ends.some((end) => event instanceof end)) this.addEntries();
    });
  }

  /** How many of the entries up to the present one belong to something that lies over the page. */
  private readDepth(): number {
    return (this.window.history.state as { overlays?: number } | null)?.overlays ?? 0;
  }

  private countOpen(): number {
    this.open = this.open.filter(({ isConnected }) => isConnected);
    return this.open.length;
  }

  private add(overlay: Overlay): void {
    const asksForCity = this.shop.isMultiCity && !this.shop.cityId && overlay.localName === 'ion-modal';
    if (asksForCity) return; // who does not want to choose a city may leave
    this.remove(overlay);
    this.open.push(overlay);
    if (!this.router.currentNavigation()) this.addEntries();
  }

  private remove(overlay: Overlay): void {
    this.open = this.open.filter((other) => !overlay.contains(other));
  }

  private addEntries(): void {
    const { history, location } = this.window;
    const count = this.countOpen();
    for (let depth = this.readDepth() + 1; depth <= count; depth++)
      history.pushState({ ...history.state, overlays: depth }, '', location.href);
    this.page = location.hash;
    this.depth = this.readDepth();
  }

  private onPopState(event: PopStateEvent): void {
    const { history, location } = this.window;
    const steps = location.hash === this.page ? this.readDepth() - this.depth : 0;
    this.page = location.hash;
    this.depth = this.readDepth();
    if (!steps) return; // another page, for the router
    event.stopImmediatePropagation();
    if (steps < 0 && this.countOpen() > this.depth) void this.closeTop();
    else history.go(Math.sign(steps)); // nothing is open there any more: the guest's step goes on
  }

  private async closeTop(): Promise<void> {
    const top = this.open.at(-1);
    const waitsForButton = top?.localName === 'ion-popover';
    await (this.popups.closeTop() ?? (waitsForButton || (top?.dismiss?.() ?? top?.close?.())));
    this.addEntries(); // it may have refused
  }
}
