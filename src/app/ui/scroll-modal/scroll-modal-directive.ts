import { Directive, inject } from '@angular/core';
import { ModalCtrlService } from '../../core/modals';

/** On the scrolling element of a sheet: a swipe closes the sheet only while it is scrolled to its top. */
@Directive({ selector: '[scrollModal]', host: { '(scroll)': 'modals.setScrollCanDismiss($event)' } })
export class ScrollModalDirective {
  protected readonly modals = inject(ModalCtrlService);
}
