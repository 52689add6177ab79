import { ChangeDetectionStrategy, Component, DestroyRef, inject, input } from '@angular/core';
import { VariablesStateService } from '../../core/texts';
import { ignoreStrayTaps, StrayTaps } from '../tap-pause';

/** The bin at the end of a row: `<button [appDelete]="child.name" (click)="…"></button>`. */
@Component({
  selector: 'button[appDelete]',
  template: `<i class="app-icon-delete" style="--size: 20px" aria-hidden="true"></i>`,
  host: { type: 'button', class: 'icon-button', '[attr.aria-label]': 'verb + ": " + appDelete()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DeleteButtonComponent {
  /** What it deletes, for a screen reader. */
  readonly appDelete = input.required<string>();

  protected readonly verb = inject(VariablesStateService).getVariable('global.deleteLabel');

  constructor() {
    ignoreStrayTaps();
    const taps = inject(StrayTaps);
    inject(DestroyRef).onDestroy(() => taps.start()); // the next row comes into the place of a deleted one
  }
}
