import { CHECKOUT_SCREENS } from './checkout';
import { ORDER_SCREENS } from './order';
import { PLACES_SCREENS } from './places';
import { TABLE_SCREENS } from './table';
import type { Screen } from './screen';
import { SHOP_SCREENS } from './shop';

/** Every page and sheet of the app, area by area. */
export const SCREENS: Screen[] = [
  ...ORDER_SCREENS,
  ...TABLE_SCREENS,
  ...PLACES_SCREENS,
  ...SHOP_SCREENS,
  ...CHECKOUT_SCREENS,
];
