import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { defer, EMPTY, fromEvent } from 'rxjs';
import { injectSheet, ModalSwipeToCloseDirective } from '../../core/modals';

/**
 * The frame of a bottom sheet: title, scrolling content and, under `footer`, what stays in sight below it. The sheet
 * closes by a swipe, a tap beside it, or its close button, which only the keyboard and screen readers find unless
 * `closeButton` shows it to everybody.
 */
@Component({
  selector: 'app-sheet',
  imports: [IonContent, IonFooter, ModalSwipeToCloseDirective],
  templateUrl: './sheet-component.html',
  styleUrl: './sheet-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SheetComponent {
  readonly title = input('');
  /** A class name such as "app-icon-time", for a picture before the title. */
  readonly icon = input('');
  /** The name of a sheet that shows no title, for a screen reader. */
  readonly name = input('');
  readonly closeButton = input(false, { transform: booleanAttribute });

  /** The sheet is as high as its content, up to 90 % of the screen, whatever height it was opened with. */
  readonly autoHeight = input(false, { transform: booleanAttribute });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly sheet = injectSheet();
  private readonly content = viewChild.required(IonContent);
  protected readonly isScrolled = signal(false);
  protected readonly entered$ = defer(() => {
    const screen = this.host.closest('.ion-page');
    return screen ? fromEvent(screen, 'ionViewWillEnter') : EMPTY;
  });

  constructor() {
    afterRenderEffect(() => {
      const dialog = this.host.closest('ion-modal')?.shadowRoot?.querySelector('[role=dialog]');
      dialog?.setAttribute('aria-label', this.title() || this.name());
    });
  }

  protected onScroll(event: CustomEvent<{ scrollTop: number }>): void {
    this.isScrolled.set(event.detail.scrollTop > 0);
  }

  /** For another content in place of the last: the guest finds it as if the sheet had just opened. */
  beginAnew(): Promise<void> {
    this.host.closest('ion-modal')?.focus();
    return this.content().scrollToTop();
  }
}
