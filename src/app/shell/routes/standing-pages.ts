import { DestroyRef, inject, Injectable } from '@angular/core';
import { ActivatedRoute, type ActivatedRouteSnapshot } from '@angular/router';
import type { PageResolverTarget } from './page-resolver-target';

/**
 * What the pages show that the guest has left, and can go back to. The kit keeps such a page as it was, so nobody has
 * to wait for its data anew.
 */
@Injectable({ providedIn: 'root' })
export class StandingPages {
  private readonly pages = new Map<string, { data: PageResolverTarget }>();

  dataOf({ url }: ActivatedRouteSnapshot): PageResolverTarget | undefined {
    return this.pages.get(url.join('/'))?.data;
  }

  /** To be called by the page itself. */
  register(): PageResolverTarget {
    const { url, data } = inject(ActivatedRoute).snapshot;
    const address = url.join('/');
    const page = { data: data['data'] as PageResolverTarget };
    this.pages.set(address, page);
    inject(DestroyRef).onDestroy(() => {
      if (this.pages.get(address) === page) this.pages.delete(address);
    });
    return page.data;
  }
}
