/*
 * Lists the profile screens twice, once for each of two brands.
 */
import { profileScreens } from './profile';
import type { Screen } from './screen';

export const BRAND_PROFILES_SCREENS: Screen[] = [...profileScreens('zurrow'), ...profileScreens('celvaro')];
