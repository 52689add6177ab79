import { DestroyRef, DOCUMENT, inject, Injectable } from '@angular/core';
import { NavService } from '../../core/navigation';
import { PlatformService } from '../../core/platform';

/** Marks the links of a plain text, and those of a server's HTML. */
export const TEXT_LINK = 'data-text-link';
export const HTML_LINK = 'data-html-link';

/** Opens the links inside shown texts outside the app: followed as they are, they would load over it. */
@Injectable({ providedIn: 'root' })
export class ServerLinksService {
  private readonly nav = inject(NavService);
  private readonly platform = inject(PlatformService);

  constructor() {
    const listening = new AbortController();
    inject(DestroyRef).onDestroy(() => listening.abort());
    // on the way down, so that no handler on the way up can stop it
    const options = { capture: true, signal: listening.signal };
    inject(DOCUMENT).addEventListener('click', (event) => this.follow(event), options);
  }

  private follow(event: Event): void {
    const link = (event.target as Element).closest<HTMLAnchorElement>(`a[${TEXT_LINK}], a[${HTML_LINK}]`);
    if (!link) return;
    event.preventDefault();
    const address = link.getAttribute('href') ?? '';
    const isPlaceInPage = !address || address.startsWith('#');
    if (!isPlaceInPage && !this.isLeftToPage(link)) void this.nav.externalUrl(link.href);
  }

  /** Content pages give these classes an action of their own. */
  private isLeftToPage({ classList }: Element): boolean {
    return this.platform.isIos && (classList.contains('menu') || classList.contains('order-delivery'));
  }
}
