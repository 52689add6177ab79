import { DestroyRef, Directive, ElementRef, inject, input, type OnInit } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Gesture, GestureDetail } from '@ionic/angular';
import { createGesture } from '../kit';
import { delay, type Observable, take } from 'rxjs';
import { injectSheet } from './inject-sheet';

const FOOTER_DRAG_PX = 50;
/** The kit's own sheet gesture has 40: content and footer are dragged here. */
const PRIORITY = 41;

/**
 * Stands on the scrolling content of a sheet. A drag down first scrolls the content to its top and then takes the sheet
 * along; letting go far enough closes it.
 */
@Directive({ selector: '[appModalSwipeToClose]' })
export class ModalSwipeToCloseDirective implements OnInit {
  /** How far to drag before letting go closes, in percent of the content's visible height. */
  readonly triggerDeltaY = input(20);
  /** The sheet is as high as its content, up to 90 % of the screen, and stays so when the content changes. */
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
    // the elements of the modal are in place one turn after its view begins to enter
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
    let pullStartsAt = 0;
    let isDragging = false;
    // the kit counts from where it recognised the gesture, 10 px later
    const movedBy = (detail: GestureDetail) => detail.currentY - fingerDownY;
    const isOn = (element: Element | null, { event }: GestureDetail) =>
      !!element?.contains(event.target as Node | null);
    const isOnFooter = (detail: GestureDetail) => isOn(modal.querySelector('ion-footer'), detail);

    const move = (detail: GestureDetail) => {
      if (modal.canDismiss === false) return;
      const moved = movedBy(detail);
      if (!isDragging) {
        if (moved <= 0 || scroller.scrollTop > 0) {
          pullStartsAt = Math.max(moved + scroller.scrollTop, 0);
          return;
        }
        isDragging = true;
        scroller.style.overflow = 'hidden';
      }
      sheet.style.bottom = `${Math.min(pullStartsAt - moved, 0)}px`;
    };

    const end = async (detail: GestureDetail) => {
      const threshold = (this.triggerDeltaY() / 100) * scroller.clientHeight;
      const isPulledFar = movedBy(detail) - pullStartsAt > threshold && scroller.scrollTop <= 0;
      const closes = isPulledFar || (isOnFooter(detail) && movedBy(detail) > FOOTER_DRAG_PX);
      pullStartsAt = 0;
      isDragging = false;
      scroller.style.overflow = '';
      if (closes) await this.ownSheet.close();
      sheet.style.bottom = '0px'; // after closing too: the modal may have refused
    };

    return createGesture({
      el: modal,
      gestureName: 'swipe-down',
      gesturePriority: PRIORITY,
      direction: 'y',
      canStart: (detail) => {
        fingerDownY = detail.currentY;
        // over scrolled content the header and the handle still move the sheet, as the kit does it
        return scroller.scrollTop <= 0 || isOn(this.content, detail) || isOnFooter(detail);
      },
      onMove: move,
      onEnd: (detail) => void end(detail),
    });
  }
}
