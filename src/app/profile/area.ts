import type { Type } from '@angular/core';
import type { Area } from '../core/areas';
import { guardedBy } from '../shell';

declare module '../core/areas' {
  interface Hooks {
    /** What the profile page shows for the running brand, if that has a profile of its own. */
    profileVariant(): Promise<Type<unknown> | undefined>;
  }
}

export const PROFILE_AREA: Area = {
  pages: [
    {
      path: 'profile/view',
      loadComponent: () => import('./page/profile-view-component').then((m) => m.ProfileViewComponent),
      canActivate: [guardedBy(() => import('../auth/buyers-only').then((m) => m.buyersOnly))],
    },
  ],
  sheets: {
    ProfileStatusModal: () => import('./status/profile-status-modal').then((m) => m.ProfileStatusModal),
  },
};
