import { computed, inject, Injectable, signal } from '@angular/core';
import { fromEvent, map } from 'rxjs';
import { GlobalWindow } from '../platform/global-window';

type Popup = HTMLElement & { dismiss(): Promise<void> };

/**
 * The popups of the marketing widgets lie over everything else, so "back" and Escape close the one on top of them
 * first.
 */
@Injectable({ providedIn: 'root' })
export class WidgetPopups {
  /** The hash of each widget whose popup opens. */
  readonly opened$ = fromEvent<CustomEvent<string>>(inject(GlobalWindow), 'ecom-popup-opens').pipe(
    map(({ detail }) => detail),
  );
  private readonly open = signal<Popup[]>([]);
  readonly isOpen = computed(() => this.open().length > 0);

  constructor() {
    const window = inject(GlobalWindow);
    const others = (event: Event) => this.open().filter((popup) => popup !== popupOf(event));
    window.addEventListener('ecom-popup-opens', (event) => this.open.set([...others(event), popupOf(event)]));
    window.addEventListener('ecom-popup-closes', (event) => this.open.set(others(event)));
    const closeByEscape = (event: KeyboardEvent) => {
      // else the kit would close the sheet under it as well
      if (event.key === 'Escape' && this.closeTop()) event.stopImmediatePropagation();
    };
    window.addEventListener('keydown', closeByEscape, { capture: true });
  }

  /** Answers nothing when no popup is open. */
  closeTop(): Promise<void> | undefined {
    return this.open().at(-1)?.dismiss();
  }

  /** For a page that the guest has asked for: the popups would cover it. */
  async closeAll(): Promise<void> {
    await Promise.all(this.open().map((popup) => popup.dismiss()));
  }
}

/** Finds the popup from inside its shadow tree. */
function popupOf(event: Event): Popup {
  return event.composedPath()[0] as Popup;
}
