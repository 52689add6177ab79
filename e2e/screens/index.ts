import { AUTH_SCREENS } from './auth';
import { BRAND_PROFILES_SCREENS } from './brand-profiles';
import { CHECKOUT_SCREENS } from './checkout';
import { CONTENT_SCREENS } from './content';
import { MAIN_PAGE_SCREENS } from './main-page';
import { ORDER_SCREENS } from './order';
import { PLACES_SCREENS } from './places';
import { PROFILE_SCREENS } from './profile';
import { REWARDS_SCREENS } from './rewards';
import type { Screen } from './screen';
import { SHELL_SCREENS } from './shell';
import { SHOP_SCREENS } from './shop';
import { TABLE_SCREENS } from './table';
import { UI_SCREENS } from './ui';

/** Every page and sheet of the app, area by area. */
export const SCREENS: Screen[] = [
  ...SHELL_SCREENS,
  ...UI_SCREENS,
  ...ORDER_SCREENS,
  ...TABLE_SCREENS,
  ...AUTH_SCREENS,
  ...PLACES_SCREENS,
  ...MAIN_PAGE_SCREENS,
  ...SHOP_SCREENS,
  ...CHECKOUT_SCREENS,
  ...PROFILE_SCREENS,
  ...BRAND_PROFILES_SCREENS,
  ...REWARDS_SCREENS,
  ...CONTENT_SCREENS,
];
