import { ElementRef, inject } from '@angular/core';
import { isSecondTap } from '../../core/kit';

/**
 * For a component whose buttons come and go with a tap; it calls this while it is created. The second of two quick taps is
 * meant for the button that was there at the first one, and never for what has taken its place under the finger.
 */
export function ignoreSecondTap(): void {
  let tapped: { button: Element; place: DOMRect; at: number } | undefined;
  const onTap = (tap: MouseEvent) => {
    const button = (tap.target as Element).closest('button');
    if (tapped && button !== tapped.button && isWithin(tapped.place, tap) && isSecondTap(tap, tapped.at)) {
      tap.preventDefault();
      tap.stopPropagation();
      tapped.at = tap.timeStamp; // a third one is no better
    } else {
      tapped = button ? { button, place: button.getBoundingClientRect(), at: tap.timeStamp } : undefined;
    }
  };
  inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', onTap, {
    capture: true,
  });
}

function isWithin({ left, right, top, bottom }: DOMRect, { clientX: x, clientY: y }: MouseEvent): boolean {
  return left <= x && x <= right && top <= y && y <= bottom;
}
