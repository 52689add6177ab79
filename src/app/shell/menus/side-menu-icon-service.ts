import { inject, Injectable, DOCUMENT } from '@angular/core';
import type { MenuItem } from '../../core/server';
import { ICON_MAP, IN_MOST_MENUS } from './icon-map';

/** The pictures that few menus use come in a style sheet of their own. */
const MORE_ICONS = 'icons-more.css';

/** Knows the icon class of each menu item, and sees to it that its picture is there. */
@Injectable({ providedIn: 'root' })
export class SideMenuIconService {
  private readonly document = inject(DOCUMENT);
  private hasMoreIcons = false;

  /** Gives copies: the reply stays as it came. An unknown icon key shows no icon. */
  setSrcForItems(items: readonly MenuItem[]): MenuItem[] {
    return items.map((item) => ({ ...item, class: ICON_MAP.get(item.icon ?? '') }));
  }

  /** For items that are on the first screen. The others' pictures can wait until it is there. */
  loadMissingPictures(items: readonly MenuItem[]): void {
    if (items.some((item) => item.class && !IN_MOST_MENUS.has(item.class))) this.loadMoreIcons();
  }

  loadMoreIcons(): void {
    if (this.hasMoreIcons) return;
    this.hasMoreIcons = true;
    const styles = this.document.createElement('link');
    styles.rel = 'stylesheet';
    styles.href = MORE_ICONS;
    this.document.head.append(styles);
  }
}
