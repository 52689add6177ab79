import { ElementRef, inject } from '@angular/core';
import { ModalCtrlService } from './modal-ctrl-service';
import type { SheetAnswer, SheetName } from './sheets';

export interface OwnSheet<Answer> {
  /** Closes this sheet and no other. Does nothing when it is closed already. */
  close(answer?: Answer): Promise<void>;
}

/** The sheet in which a component stands. Without a name the component can only close it without an answer. */
export function injectSheet<Name extends SheetName = never>(): OwnSheet<SheetAnswer<Name>> {
  const modals = inject(ModalCtrlService);
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  return { close: (answer) => modals.closeSheetOf(element, answer) };
}
