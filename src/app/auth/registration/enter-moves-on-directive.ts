import { Directive, ElementRef, inject } from '@angular/core';

const FIELDS = 'input:enabled:not([type=radio], [type=checkbox]), app-date-field button:enabled';

/** For a form that can be sent only once: Enter leads to the next field, and from the last one puts the keyboard away. */
@Directive({ selector: 'form[appEnterMovesOn]', host: { '(keydown.enter)': 'moveOn($event)' } })
export class EnterMovesOnDirective {
  private readonly form = inject<ElementRef<HTMLFormElement>>(ElementRef).nativeElement;

  protected moveOn(event: Event): void {
    const field = event.target;
    if (!(field instanceof HTMLInputElement) || event.defaultPrevented) return; // a list takes Enter for its choice
    event.preventDefault();
    const next = [...this.form.querySelectorAll<HTMLElement>(FIELDS)].find(
      (other) => field.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING,
    );
    if (next) next.focus();
    else field.blur();
  }
}
