import { DestroyRef, Directive, ElementRef, inject, input, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Gesture, GestureDetail } from '@ionic/angular';
import { createGesture, scrollsBack } from '../kit';
import { delay, type Observable, take } from 'rxjs';
import { injectSheet } from './inject-sheet';

const FOOTER_DRAG_PX = 50;
/** Higher than that of the kit's own gesture, which is 40. */
const PRIORITY = 41;

/**
 * For the scrolling content of a sheet. A drag down moves the sheet, which closes when the guest lets go far enough down.
 * A drag that scrolls only scrolls, until its end.
 */
@Directive({ selector: '[appModalSwipeToClose]' })
export class ModalSwipeToCloseDirective implements OnInit {
  /** How far the guest has to drag to close it, in percent of the visible height. */
  readonly triggerDeltaY = input(20);
  /** The sheet is as high as its content, up to 90 % of the screen. It keeps this height when the content changes. */
  readonly autoHeight = input(false);
  /** Required: fires from the modal's `ionViewWillEnter`. */
  readonly viewWillEnterEvent = input<Observable<unknown>>();

  private readonly content = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly ownSheet = injectSheet();
  private readonly destroyRef = inject(DestroyRef);

  ngOnInit(): void {
    const entered$ = this.viewWillEnterEvent();
    if (!entered$) console.error('appModalFitContentHeight: viewWillEnterEvent is required');
    if (this.triggerDeltaY() >= 100) console.error('triggerDeltaY cannot be greater than 100%');
    // the elements of the sheet are there one task after its view begins to enter
    entered$?.pipe(take(1), delay(0), takeUntilDestroyed(this.destroyRef)).subscribe(() => this.start());
  }

  private start(): void {
    const modal = this.content.closest('ion-modal');
    if (!modal) return;
    if (this.autoHeight()) modal.classList.add('auto-height');
    const sheet = modal.shadowRoot?.querySelector<HTMLElement>('.modal-wrapper');
    const scroller = this.content.shadowRoot?.querySelector<HTMLElement>('.inner-scroll');
    if (!sheet || !scroller) return;
    const gesture = this.createGesture(modal, sheet, scroller);
    gesture.enable();
    this.destroyRef.onDestroy(() => gesture.destroy());
  }

  private createGesture(modal: HTMLIonModalElement, sheet: HTMLElement, scroller: HTMLElement): Gesture {
    let fingerDownY = 0;
    let isPull = false;
    // the kit counts from where it has recognised the gesture, which is 10 px later
    const movedBy = ({ currentY }: GestureDetail) => currentY - fingerDownY;
    const isOnFooter = ({ event }: GestureDetail) =>
      !!modal.querySelector('ion-footer')?.contains(event.target as Node | null);

    const end = async (detail: GestureDetail) => {
      if (!isPull) return;
      const threshold = (this.triggerDeltaY() / 100) * scroller.clientHeight;
      const moved = movedBy(detail);
      scroller.style.overflow = '';
      if (moved > threshold || (moved > FOOTER_DRAG_PX && isOnFooter(detail))) await this.ownSheet.close();
      sheet.style.bottom = '0px'; // also after closing: the sheet may have refused
    };

    return createGesture({
      el: modal,
      gestureName: 'swipe-down',
      gesturePriority: PRIORITY,
      direction: 'y',
      // A drag that scrolls begins here too: else the kit's own gesture would take it.
      canStart: ({ currentY, event }) => {
        fingerDownY = currentY;
        isPull = !scrollsBack(event);
        return true;
      },
      onStart: ({ deltaY }) => {
        isPull &&= deltaY > 0 && modal.canDismiss !== false;
        if (isPull) scroller.style.overflow = 'hidden';
      },
      onMove: (detail) => {
        if (isPull) sheet.style.bottom = `${Math.min(-movedBy(detail), 0)}px`;
      },
      onEnd: (detail) => void end(detail),
    });
  }
}
