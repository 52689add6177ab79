import { ElementRef, inject } from '@angular/core';

/**
 * Whether the guest has closed the sheet that the component is: from then on it takes no taps. What a late answer brings
 * must neither open nor tell anything any more.
 */
export function injectIsLeaving(): () => boolean {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  return () => element.hasAttribute('inert');
}
