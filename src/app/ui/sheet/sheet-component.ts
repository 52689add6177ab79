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
import { injectSheet, ModalSwipeToCloseDirective, STEP_BACK } from '../../core/modals';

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
  host: { '(keydown.escape)': 'onEscape($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SheetComponent {
  readonly title = input('');
  /** A class name such as "app-icon-time", for a picture before the title. */
  readonly icon = input('');
  /** The name of a sheet that shows no title, for a screen reader. */
  readonly name = input('');
  readonly closeButton = input(false, { transform: booleanAttribute });

  /**
   * Another screen stands in the sheet for a while, from its beginning. A cross, Escape and "back" run this, and the
   * guest finds the sheet's own screen as it was left.
   */
  readonly backAction = input<() => void>();

  /** The sheet is as high as its content, up to 90 % of the screen, whatever height it was opened with. */
  readonly autoHeight = input(false, { transform: booleanAttribute });

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly sheet = injectSheet();
  private readonly stepBack = viewChild<ElementRef<HTMLElement>>('stepBack');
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
    this.keepOwnScreen();
    afterRenderEffect(() => {
      const button = this.stepBack()?.nativeElement;
      button?.dispatchEvent(new Event(STEP_BACK, { bubbles: true }));
      button?.focus();
    });
  }

  protected onScroll(event: CustomEvent<{ scrollTop: number }>): void {
    this.isScrolled.set(event.detail.scrollTop > 0);
  }

  /** The kit would close the sheet. */
  protected onEscape(event: Event): void {
    const goBack = this.backAction();
    if (!goBack) return;
    event.stopPropagation();
    goBack();
  }

  private keepOwnScreen(): void {
    const scroller = () => this.host.querySelector('ion-content')?.shadowRoot?.querySelector('.inner-scroll');
    const place = () => ({
      scrollTop: scroller()?.scrollTop ?? 0,
      focused: document.activeElement as HTMLElement | null,
    });
    let tappedAt = place();
    let left: typeof tappedAt | undefined;
    // The other screen comes with a tap. Once it stands, nothing tells any more where the guest was.
    this.host.addEventListener('click', () => (tappedAt = place()), { capture: true });
    afterRenderEffect(() => {
      const isAway = !!this.backAction();
      if (!isAway && !left) return;
      left ??= tappedAt;
      const content = scroller();
      if (content) content.scrollTop = isAway ? 0 : left.scrollTop;
      if (isAway) return;
      left.focused?.focus({ preventScroll: true });
      left = undefined;
    });
  }
}
