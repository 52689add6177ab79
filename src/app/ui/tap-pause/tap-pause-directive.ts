import { Directive, effect, ElementRef, inject } from '@angular/core';
import { StrayTaps } from './stray-taps';

/**
 * For a button that orders, pays, gives away, deletes or chooses, or for what holds such buttons: it takes no tap that was
 * meant for what stood in its place before. Nobody sees that, but a screen reader tells it.
 */
@Directive({ selector: '[appTapPause]' })
export class TapPauseDirective {
  constructor() {
    ignoreStrayTaps();
  }
}

/** Makes a component's own element one with `appTapPause`. */
export function ignoreStrayTaps(): void {
  const taps = inject(StrayTaps);
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const onTap = (tap: MouseEvent) => {
    if (!tap.detail || !taps.isStray()) return; // a key gives clicks, too
    tap.preventDefault();
    tap.stopImmediatePropagation();
  };
  element.addEventListener('click', onTap, { capture: true });
  effect(() => {
    if (taps.isRunning()) element.setAttribute('aria-disabled', 'true');
    else element.removeAttribute('aria-disabled');
  });
  taps.start(); // it comes into the place of another button
}
