import { EnvironmentInjector, inject, runInInjectionContext, type Type } from '@angular/core';
import type { CanActivateFn, ResolveData } from '@angular/router';
import { firstValueFrom, isObservable } from 'rxjs';
import { CodeLoader, type Lazy } from '../../core/areas';

interface Resolver {
  load(params: Record<string, string>): Promise<unknown>;
}

/** The route's "data", loaded by a resolver whose code comes with the page's. */
export const resolvedBy = (resolver: Lazy<Type<Resolver>>): ResolveData => ({
  data: async (route: { params: Record<string, string> }) => {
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
