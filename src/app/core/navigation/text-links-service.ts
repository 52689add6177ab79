import { DestroyRef, DOCUMENT, inject, Injectable } from '@angular/core';
import { withScheme } from '../../../shared/address-guard';
import { PlatformService } from '../platform/platform-service';
import { NavService } from './nav-service';

/**
 * Opens the links inside shown texts outside the app, whoever wrote them and wherever they stand: followed as they are,
 * they would load over it.
 */
@Injectable({ providedIn: 'root' })
export class TextLinksService {
  private readonly nav = inject(NavService);
  private readonly platform = inject(PlatformService);

  constructor() {
    const listening = new AbortController();
    inject(DestroyRef).onDestroy(() => listening.abort());
    // on the way down, so that no handler on the way up can stop it
    const options = { capture: true, signal: listening.signal };
    inject(DOCUMENT).addEventListener('click', (event) => this.follow(event), options);
  }

  private follow(tap: Event): void {
    // Some texts stand in a style scope of their own, whose elements `target` does not name.
    const link = tap
      .composedPath()
      .find((place) => place instanceof Element && place.matches('a[href], area[href]'));
    if (!link) return;
    const { classList, href } = link as HTMLAnchorElement;
    const written = (link as Element).getAttribute('href') ?? '';
    const address = withScheme(written);
    tap.preventDefault();
    // A link in a drawing has an object for its address.
    const whole = address === written && typeof href === 'string' ? href : address;
    if (address.startsWith('#/')) void this.nav.pageOfText(address.slice(1));
    else if (!address || address.startsWith('#'))
      import('./show-place').then((m) => m.showPlace(link as Element, address.slice(1)), console.warn);
    else if (!this.isLeftToPage(classList)) void this.nav.externalUrl(whole);
  }

  /** Content pages give these classes an action of their own. */
  private isLeftToPage(classes: DOMTokenList): boolean {
    return this.platform.isIos && (classes.contains('menu') || classes.contains('order-delivery'));
  }
}
