import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { AuthService } from '../../core/identity';

/**
 * Guards a page: a guest who comes by its address, or back to it after a logout, gets the login over the main page. After
 * that the page opens.
 */
export const buyersOnly: CanActivateFn = (_route, { url }) => {
  const auth = inject(AuthService);
  const router = inject(Router);
  if (auth.isLogged()) return true;
  void auth.suggestLoginIfUnlogged(true).then((isLogged) => isLogged && router.navigateByUrl(url));
  return false;
};
