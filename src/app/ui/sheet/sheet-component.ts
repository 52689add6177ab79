import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  signal,
} from '@angular/core';
import { IonContent, IonFooter } from '@ionic/angular';
import { ModalCtrlService } from '../../core/modals';

/**
 * The frame of a bottom sheet: title, scrolling content and, under `footer`, what stays in sight below it. The sheet
 * closes by a swipe, a tap beside it, or its close button, which only the keyboard and screen readers find unless
 * `closeButton` shows it to everybody.
 */
@Component({
  selector: 'app-sheet',
  imports: [IonContent, IonFooter],
  templateUrl: './sheet-component.html',
  styleUrl: './sheet-component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SheetComponent {
  readonly title = input('');
  /** The name of a sheet that shows no title, for a screen reader. */
  readonly name = input('');
  readonly closeButton = input(false, { transform: booleanAttribute });

  protected readonly modals = inject(ModalCtrlService);
  protected readonly isScrolled = signal(false);

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterRenderEffect(() => {
      const dialog = host.closest('ion-modal')?.shadowRoot?.querySelector('[role=dialog]');
      dialog?.setAttribute('aria-label', this.title() || this.name());
    });
  }

  protected onScroll(event: CustomEvent<{ scrollTop: number }>): void {
    this.isScrolled.set(event.detail.scrollTop > 0);
  }
}
