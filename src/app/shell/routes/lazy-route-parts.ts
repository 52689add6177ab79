import { EnvironmentInjector, inject, runInInjectionContext, type Type } from '@angular/core';
import type { ActivatedRouteSnapshot, CanActivateFn, ResolveData } from '@angular/router';
import { firstValueFrom, isObservable } from 'rxjs';
import { CodeLoader, type Lazy } from '../../core/areas';
import { StandingPages } from './standing-pages';

interface Resolver {
  load(params: Record<string, string>): Promise<unknown>;
}

/**
 * The route's "data", loaded by a resolver whose code comes with the page's. A page that still stands shows at once, and
 * what is new comes to it later, or not at all if the answer is lost.
 */
export const resolvedBy = (resolver: Lazy<Type<Resolver>>): ResolveData => ({
  data: async (route: ActivatedRouteSnapshot) => {
    const standing = inject(StandingPages).dataOf(route);
    if (standing) {
      standing.reload().catch(console.warn);
      return standing;
    }
    const injector = inject(EnvironmentInjector);
    return injector.get(await inject(CodeLoader).load(resolver)).load(route.params);
  },
});

/** A guard whose code comes with the page's. It may `inject()` before its first `await`. */
export const guardedBy =
  (source: Lazy<CanActivateFn>): CanActivateFn =>
  async (route, state) => {
    const injector = inject(EnvironmentInjector);
    const guard = await inject(CodeLoader).load(source);
    const result = runInInjectionContext(injector, () => guard(route, state));
    return isObservable(result) ? firstValueFrom(result) : result;
  };
