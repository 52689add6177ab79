import { inject } from '@angular/core';
import { lookAgain } from '../../core/look-again';
import { type PageResolverTarget, StandingPages } from '../routes';

/** What the route's resolver has loaded for the page. It stays the same object; a new load changes its signals. */
export const injectPageData = <Target extends PageResolverTarget>(): Target => {
  const data = inject(StandingPages).register() as Target;
  lookAgain(data.reload, { comesWithPage: true });
  return data;
};
