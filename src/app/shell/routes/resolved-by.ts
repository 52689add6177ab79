import { inject, Injector, type Type } from '@angular/core';
import type { ResolveData } from '@angular/router';

interface Resolver {
  load(params: Record<string, string>): Promise<unknown>;
}

/** The route's "data", loaded by a resolver whose code comes with the page's. */
export const resolvedBy = (resolver: () => Promise<Type<Resolver>>): ResolveData => ({
  data: async (route: { params: Record<string, string> }) => {
    const injector = inject(Injector);
    return injector.get(await resolver()).load(route.params);
  },
});
