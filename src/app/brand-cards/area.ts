import type { Area } from '../core/areas';

export const BRAND_CARDS_AREA: Area = {};
