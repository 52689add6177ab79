import type { Area } from '../core/areas';

export const CONTENT_AREA: Area = {};
