import type { Area } from '../core/areas';

export const SHOP_AREA: Area = {};
