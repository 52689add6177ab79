import { inject, type Signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';

/** What the route's resolver has loaded for the page. */
export function injectPageData<Target>(): Target {
  return inject(ActivatedRoute).snapshot.data['data'] as Target;
}

/**
 * The same for data that grows old. A page that was kept in the stack is not created again when the guest comes back,
 * so it reads a signal.
 */
export function injectLatestPageData<Target>(): Signal<Target> {
  const latest = inject(ActivatedRoute).data.pipe(map(({ data }) => data as Target));
  return toSignal(latest, { initialValue: injectPageData<Target>() });
}
