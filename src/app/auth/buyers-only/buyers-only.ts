import { inject } from '@angular/core';
import { AuthService } from '../../core/identity';

/** Guards a page: a guest who comes by its address, or back to it after a logout, gets the login over the main page. */
export function buyersOnly(): boolean {
  const auth = inject(AuthService);
  void auth.redirectMainUnlogged();
  return auth.isLogged();
}
