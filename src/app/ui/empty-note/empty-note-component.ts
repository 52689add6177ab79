import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** Stands in place of a list that has nothing yet. The words come between the tags. */
@Component({
  selector: 'app-empty-note',
  template: `<i [class]="icon()" aria-hidden="true"></i><ng-content />`,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--s3);
      padding: var(--s8) var(--s5);
      border-radius: var(--r3);
      background: var(--soft);
      text-align: center;
      text-wrap: balance;
    }
    i {
      --size: 36px;
      color: var(--ink-2);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EmptyNoteComponent {
  readonly icon = input.required<string>();
}
