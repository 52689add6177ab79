import { inject } from '@angular/core';
import { AuthService } from '../../core/identity';

/** A guest who comes by the page's address, or back to it after logging out, gets the login over the main page. */
export function buyerOnly(): Promise<boolean> {
  return inject(AuthService).redirectMainUnlogged();
}
