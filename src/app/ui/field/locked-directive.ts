import { Directive, effect, ElementRef, inject, input } from '@angular/core';

/**
 * Locks fields while what they hold is being sent: what is typed meanwhile would be lost. The field that had the focus
 * gets it back, so that a guest whose data was refused can type on. So a form unlocks its fields only when the guest has
 * closed what tells the outcome: earlier, a phone's keyboard would come up for a moment and go again.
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
