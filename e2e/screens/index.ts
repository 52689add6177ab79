import type { Screen } from './screen';
import { SHOP_SCREENS } from './shop';

/** Every page and sheet of the app, area by area. */
export const SCREENS: Screen[] = [...SHOP_SCREENS];
