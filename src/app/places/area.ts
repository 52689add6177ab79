import type { Area } from '../core/areas';

export const PLACES_AREA: Area = {};
