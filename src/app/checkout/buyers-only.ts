import { inject } from '@angular/core';
import { AuthService } from '../core/identity';

/** A guest who is not logged in has no cart to see: they get the login over the main page. */
export function buyersOnly(): boolean {
  const auth = inject(AuthService);
  void auth.redirectMainUnlogged();
  return auth.isLogged();
}
