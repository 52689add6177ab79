import { Directive, ElementRef, inject } from '@angular/core';
import { DOUBLE_TAP_MS } from '../../core/kit';

/**
 * Stands around buttons that come and go with a tap. The second of two quick taps is meant for the button that was there
 * at the first one, and never for what has taken its place under the finger.
 */
@Directive({ selector: '[appSecondTap]' })
export class SecondTapDirective {
  private tapped: { button: Element; place: DOMRect; at: number } | undefined;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    nativeElement.addEventListener('click', (tap) => this.onTap(tap), { capture: true });
  }

  private onTap(tap: MouseEvent): void {
    const [{ tapped }, at] = [this, tap.timeStamp];
    const button = (tap.target as Element).closest('button');
    const isQuick = !!tap.detail && !!tapped && at - tapped.at < DOUBLE_TAP_MS; // a key's click has no detail
    if (isQuick && button !== tapped.button && isWithin(tapped.place, tap)) {
      tap.preventDefault();
      tap.stopPropagation();
      tapped.at = at; // a third one is no better
    } else {
      this.tapped = button ? { button, place: button.getBoundingClientRect(), at } : undefined;
    }
  }
}

function isWithin({ left, right, top, bottom }: DOMRect, { clientX: x, clientY: y }: MouseEvent): boolean {
  return left <= x && x <= right && top <= y && y <= bottom;
}
