import type { Area } from '../core/areas';

export const BRAND_PROFILES_AREA: Area = {};
