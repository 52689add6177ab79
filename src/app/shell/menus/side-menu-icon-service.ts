import { Injectable } from '@angular/core';
import { loadMoreIcons } from '../../core/images';
import type { MenuItem } from '../../core/server';
import { IN_MOST_MENUS, menuIcon } from './icon-map';

/** Finds the icon class of each menu item, and loads its picture. */
@Injectable({ providedIn: 'root' })
export class SideMenuIconService {
  /** Answers with copies, so that the reply stays as it came. An unknown icon has a class without a picture. */
  setSrcForItems(items: readonly MenuItem[]): MenuItem[] {
    return items.map((item) => ({ ...item, class: item.icon ? menuIcon(item.icon) : undefined }));
  }

  /** Call it for items on the first screen only: the other pictures are loaded after it. */
  loadMissingPictures(items: readonly MenuItem[]): void {
    if (items.some((item) => item.class && !IN_MOST_MENUS.has(item.class))) loadMoreIcons();
  }
}
