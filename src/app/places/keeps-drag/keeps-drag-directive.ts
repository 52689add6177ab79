import { Directive } from '@angular/core';

/** On a map or a list inside a sheet: a drag that starts here moves it, and not the sheet around it. */
@Directive({
  selector: '[appKeepsDrag]',
  host: { '(touchstart)': '$event.stopPropagation()', '(mousedown)': '$event.stopPropagation()' },
})
export class KeepsDragDirective {}
