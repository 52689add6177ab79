import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/**
 * Locks fields while what they hold is being sent: what is typed meanwhile would be lost. The field that had the focus
 * gets it back, so that a guest whose data was refused can type on.
 */
@Directive({ selector: '[appLocked]' })
export class LockedDirective {
  readonly appLocked = input.required<boolean>();

  constructor() {
    const fields = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    let focused: HTMLElement | null = null;
    effect(() => {
      const isLocked = this.appLocked();
      if (isLocked) focused = fields.querySelector(':focus');
      fields.inert = isLocked;
      if (!isLocked) focused?.focus({ preventScroll: true });
    });
  }
}
