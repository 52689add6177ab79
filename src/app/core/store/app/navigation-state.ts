import type { MenuItem } from '../../server/records';
import { action, assign, defineState } from '../define-state';

export interface NavigationState {
  leftMenuItems: MenuItem[];
  bottomMenuItems: MenuItem[];
}

export const NavigationActions = {
  SetLeftMenuItems: action('[Navigation] Set left menu items', (leftMenuItems: MenuItem[]) => ({
    leftMenuItems,
  })),
  SetBottomMenuItems: action('[Navigation] Set bottom menu items', (bottomMenuItems: MenuItem[]) => ({
    bottomMenuItems,
  })),
};

export const NavigationState = defineState<NavigationState>(
  'NavigationState',
  { leftMenuItems: [], bottomMenuItems: [] },
  [assign(...Object.values(NavigationActions))],
);
