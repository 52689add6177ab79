import type { Area } from '../core/areas';

export const CHECKOUT_AREA: Area = {};
