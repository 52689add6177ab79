import { Directive } from '@angular/core';

/** On a map inside a sheet: a drag that starts here moves the map, and not the sheet around it. */
@Directive({
  selector: '[appKeepsDrag]',
  host: { '(touchstart)': '$event.stopPropagation()', '(mousedown)': '$event.stopPropagation()' },
})
export class KeepsDragDirective {}
