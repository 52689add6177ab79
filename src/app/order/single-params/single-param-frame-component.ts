import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import { injectSheet } from '../../core/modals';
import { VarTextPipe } from '../../core/texts';
import { SheetComponent } from '../../ui/sheet';

/** By then the sheet has stopped moving. */
const FOCUS_DELAY_MS = 300;

/** The frame of a sheet for one order parameter. What the guest types there is stored when they press the button. */
@Component({
  selector: 'app-single-param-frame',
  imports: [SheetComponent, VarTextPipe],
  template: `
    <app-sheet [title]="title()">
      <ng-content />
      <div footer class="buttons">
        <button type="button" class="button" aria-label="Назад" (click)="sheet.close()">
          <i class="app-icon-back" aria-hidden="true"></i>
        </button>
        <button type="button" class="button main" [disabled]="!isValid()" (click)="apply.emit()">
          {{ 'global.applyLabel' | var_text }}
        </button>
      </div>
    </app-sheet>
  `,
  styles: `
    .buttons {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: var(--s2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleParamFrameComponent {
  readonly title = input.required<string>();
  readonly isValid = input(true);
  /** Selects the field that gets the focus. */
  readonly firstField = input('input');
  readonly apply = output();

  protected readonly sheet = injectSheet();

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const destroyRef = inject(DestroyRef);
    afterNextRender(() => {
      const focus = () => host.querySelector<HTMLElement>(this.firstField())?.focus();
      const timer = setTimeout(focus, FOCUS_DELAY_MS);
      destroyRef.onDestroy(() => clearTimeout(timer));
    });
  }
}
