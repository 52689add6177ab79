import type { Area } from '../core/areas';

export const BRAND_PROFILES_AREA: Area = {
  hooks: { profileVariant: () => import('./profile-variant').then((m) => m.profileVariant) },
};
