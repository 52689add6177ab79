import { inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';

/** What the route's resolver has loaded for the page. */
export function injectPageData<Target>(): Target {
  return inject(ActivatedRoute).snapshot.data['data'] as Target;
}
