import { inject } from '@angular/core';
import { BaseStateService } from '../start/base-state-service';
import { isOfMenus } from '../start/cache-id';
import { MenuTerms } from './menu-terms';

/** Base of the stores that load menus. What they keep holds for the terms of the order only. */
export abstract class MenuStateService<State extends object> extends BaseStateService<State> {
  protected readonly terms = inject(MenuTerms);
  private shownFor?: string;

  protected override keyOf(cacheId: string, question: unknown): string {
    return super.keyOf(cacheId, isOfMenus(cacheId) ? [question, this.terms.now] : question);
  }

  /** To be called with each menu that is shown. */
  protected noteTerms(): void {
    this.shownFor = this.terms.now;
  }

  /** Whether the menu in sight holds: then nobody hears of a failure who has not asked for another. */
  protected get holds(): boolean {
    return this.shownFor === this.terms.now;
  }
}
