import { ElementRef, inject } from '@angular/core';
import { ModalCtrlService } from './modal-ctrl-service';
import type { SheetAnswer, SheetName } from './sheets';

export interface OwnSheet<Answer> {
  /** Does nothing when the sheet has gone already, whichever other one is open. */
  close(answer?: Answer): Promise<void>;
}

/** The sheet that a component stands in. Without a name it closes without an answer only. */
export function injectSheet<Name extends SheetName = never>(): OwnSheet<SheetAnswer<Name>> {
  const modals = inject(ModalCtrlService);
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  return { close: (answer) => modals.closeSheetOf(element, answer) };
}
