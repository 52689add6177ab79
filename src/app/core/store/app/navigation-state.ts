import { action, assign, defineState } from '../define-state';

/** One entry of the server's side or bottom menu. */
export interface MenuItem {
  action: string;
  action_param?: string | null;
  title: string;
  icon?: string;
  /** CSS class of the icon, filled in by the app. */
  class?: string;
  /** Analytics code of the item. */
  element_code?: string;
  /** The item is drawn as a picture in place of icon and label. */
  is_unusual_icon?: boolean;
  unusual_img?: string;
  unusual_border_width?: number | string;
  unusual_border_color?: string;
  unusual_border_radius?: number | string;
}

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
