import { inject, Injectable } from '@angular/core';
import { Subject } from 'rxjs';
import { CacheId } from '../start/cache-id';
import { CacheStateService } from '../start/cache-state-service';

/** Tells the main page to load its data again: another buyer is looking at it, or the buyer's bonuses have changed. */
@Injectable({ providedIn: 'root' })
export class MainPageUpdateStateService {
  private readonly cache = inject(CacheStateService);
  readonly updateMainPageEvent$ = new Subject<void>();

  /** Bonuses were earned or spent: every screen that shows them asks the server again. */
  bonusesChanged(): void {
    [CacheId.BUYER_INFO, CacheId.MAIN_PAGE, CacheId.MAIN_PAGE_PROFILE].forEach((id) =>
      this.cache.deleteCache(id),
    );
    this.updateMainPageEvent$.next();
  }
}
