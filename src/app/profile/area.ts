import type { Area } from '../core/areas';

export const PROFILE_AREA: Area = {};
