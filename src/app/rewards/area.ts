import type { Area } from '../core/areas';

export const REWARDS_AREA: Area = {};
