import { Injectable } from '@angular/core';
import { loadMoreIcons } from '../../core/images';
import type { MenuItem } from '../../core/server';
import { ICON_MAP, IN_MOST_MENUS } from './icon-map';

/** Knows the icon class of each menu item, and sees to it that its picture is there. */
@Injectable({ providedIn: 'root' })
export class SideMenuIconService {
  /** Gives copies: the reply stays as it came. An unknown icon key shows no icon. */
  setSrcForItems(items: readonly MenuItem[]): MenuItem[] {
    return items.map((item) => ({ ...item, class: ICON_MAP.get(item.icon ?? '') }));
  }

  /** For items that are on the first screen. The others' pictures can wait until it is there. */
  loadMissingPictures(items: readonly MenuItem[]): void {
    if (items.some((item) => item.class && !IN_MOST_MENUS.has(item.class))) loadMoreIcons();
  }
}
